/*
 * Draws the bar in which the learner either holds a button to talk or types a message. It keeps no
 * state: mode, draft and recording state come in as props, and each change goes back through a
 * callback. In text mode the right-hand button depends on the draft, sending when there is
 * something to send and starting a voice call otherwise. In voice mode it is the call button
 * throughout.
 */
import Headphones from "lucide-react-native/icons/headphones";
import Send from "lucide-react-native/icons/send";
import { StyleSheet, View } from "react-native";
import { TEXT_INPUT_MAX_RUNES } from "@/features/talk/practiceSession/practiceHandle";
import type { ThemeColors } from "@/theme/colors";
import { useDeviceClass } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { IconTouchTarget } from "@/ui/controls/IconTouchTarget";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { TextInput } from "@/ui/controls/TextInput";
import { InputModeToggle } from "./InputModeToggle";
import { TalkButton, type TalkButtonProps } from "./TalkButton";
import type { VoiceInputMode } from "./useVoiceInputMode";

/**
 * The whole props object is spread into TalkButton, so this type must keep holding all that
 * TalkButton needs. That is why labels widens the button's own labels instead of replacing them.
 */
interface PracticeInputBarProps extends Omit<TalkButtonProps, "labels"> {
  inputMode: VoiceInputMode;
  onSwitchMode: () => void;
  textDraft: string;
  onTextDraftChange: (text: string) => void;
  onSendText: () => void;
  textSending: boolean;
  /**
   * Locks the field itself and dims it. textSendDisabled below stops the sending alone, so the
   * learner can go on writing meanwhile.
   */
  textInputLocked: boolean;
  textSendDisabled: boolean;
  onVoiceCall: () => void;
  labels: TalkButtonProps["labels"] & {
    textPlaceholder: string;
    textSendLabel: string;
    switchToVoice: string;
    switchToText: string;
    actionVoiceCall: string;
    textTooLong: string;
  };
}

/** Where the learner talks or types. */
export function PracticeInputBar(props: PracticeInputBarProps) {
  const { inputMode, dockState, voiceProcessing = false, textDraft, textSending, labels } = props;
  const { colors } = useTheme();
  const { isPhone } = useDeviceClass();
  const styles = useThemedStyles(createStyles);
  const size = isPhone ? 44 : 52;
  const isTyping = inputMode === "text";
  // Spreading counts code points, not UTF-16 units: an emoji with a length of 2 counts as 1 here.
  // A draft of exactly the maximum still passes.
  const isTooLong = [...textDraft].length > TEXT_INPUT_MAX_RUNES;
  // A draft that is too long is neither cut nor refused. It stays in the field with a warning
  // above, and sending waits until it is short enough.
  const isSendDisabled = props.textSendDisabled || isTooLong;

  return (
    <View>
      {isTyping && isTooLong ? (
        <Text size="xs" color="dangerText" accessibilityLiveRegion="polite" style={styles.tooLong}>
          {labels.textTooLong}
        </Text>
      ) : null}
      <View style={[styles.bar, isTyping && styles.typing]}>
        <InputModeToggle
          mode={inputMode}
          onSwitch={props.onSwitchMode}
          disabled={dockState === "recording" || voiceProcessing}
          switchToVoiceLabel={labels.switchToVoice}
          switchToTextLabel={labels.switchToText}
          size={size}
        />
        {isTyping ? (
          <TextInput
            multiline
            value={textDraft}
            onChangeText={props.onTextDraftChange}
            editable={!props.textInputLocked}
            placeholder={labels.textPlaceholder}
            accessibilityLabel={labels.textPlaceholder}
            style={[styles.field, fieldOf(size), props.textInputLocked && styles.locked]}
          />
        ) : (
          <TalkButton {...props} />
        )}
        {isTyping && textDraft.trim() ? (
          <IconTouchTarget
            // A second Enter is not to start a call: they are two buttons, also for the focus.
            key="send"
            size={size}
            accessibilityLabel={labels.textSendLabel}
            accessibilityState={{ disabled: isSendDisabled, busy: textSending }}
            disabled={isSendDisabled}
            onPress={props.onSendText}
            style={{ backgroundColor: colors.accent, opacity: isSendDisabled ? 0.45 : 1 }}
          >
            {textSending ? <Spinner color="onAccent" /> : <Send size={20} color={colors.onAccent} />}
          </IconTouchTarget>
        ) : (
          <IconTouchTarget
            key="call"
            size={size}
            accessibilityLabel={labels.actionVoiceCall}
            analyticsTarget="voice_entry"
            onPress={props.onVoiceCall}
            style={styles.call}
          >
            <Headphones size={20} color={colors.textPrimary} />
          </IconTouchTarget>
        )}
      </View>
    </View>
  );
}

/**
 * Must stay equal to the lineHeight of the field, as the heights in fieldOf are worked out from
 * it.
 */
const LINE = 22;
/**
 * Beyond this many lines the field stops growing and scrolls.
 */
const LINES = 3;

/** A single line is as high as the buttons beside it. In a padding one would see half of the lines scrolled away. */
const fieldOf = (size: number) => {
  // For a size of 44 the edge is (44 - 22) / 2 = 11, so one line takes 22 + 2 * 11 = 44 and three
  // lines at most 66 + 22 = 88. For 52 the edge is 15, which gives 52 and 96. The borders count
  // towards maxHeight, hence the 2 * edge there.
  const edge = (size - LINE) / 2;
  return {
    borderTopWidth: edge,
    borderBottomWidth: edge,
    borderColor: "transparent",
    maxHeight: LINE * LINES + 2 * edge,
    borderRadius: size / 2,
  };
};

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    bar: { flexDirection: "row", alignItems: "center", justifyContent: "center", gap: 12 },
    // The buttons stay at the foot of a field that grows.
    typing: { alignItems: "flex-end" },
    field: {
      flex: 1,
      paddingHorizontal: spacing.md,
      lineHeight: LINE,
      backgroundColor: colors.controlFill,
    },
    locked: { opacity: 0.5 },
    call: { backgroundColor: colors.controlFill },
    tooLong: { textAlign: "center", marginBottom: spacing.sm },
  });
