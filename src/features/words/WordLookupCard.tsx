import Check from "lucide-react-native/icons/check";
import Lightbulb from "lucide-react-native/icons/lightbulb";
import Plus from "lucide-react-native/icons/plus";
import Volume2 from "lucide-react-native/icons/volume-2";
import { ScrollView, StyleSheet, View } from "react-native";
import { useTextToSpeech } from "@/audio/tts/useTextToSpeech";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { LiveView } from "@/platform/liveRegion";
import { useWindowSize } from "@/platform/windowSize";
import type { ThemeColors } from "@/theme/colors";
import { LAYOUT_MAX_WIDTHS } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { CloseButton } from "@/ui/controls/CloseButton";
import { IconTouchTarget } from "@/ui/controls/IconTouchTarget";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { ErrorState } from "@/ui/ErrorState";
import { FadeInView } from "@/ui/moving/FadeInView";
import { basicMeaning, contextMeaning } from "./definition";
import { fittingSize } from "./fittingSize";
import type { WordTranslation } from "./types";
import { WordDefinition } from "./WordDefinition";

export type AddStatus = "idle" | "loading" | "added";

export interface WordLookupCardProps {
  word: string;
  /** Null while the answer is on its way, and when none came. */
  data: WordTranslation | null;
  loading: boolean;
  /** The word is in the learner's wordbook. */
  isAlreadyLearning: boolean;
  addStatus: AddStatus;
  onAdd: () => void;
  /** Looks the word up once more when no answer came. */
  onRetry: () => void;
  onClose: () => void;
}

/** What a word means, here and in general, and the way to keep it. */
export function WordLookupCard(props: WordLookupCardProps) {
  const { word, data, loading, onClose } = props;
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const isWord = data?.is_word !== false;

  return (
    <View style={styles.card}>
      <Header word={word} onClose={onClose} />
      <ScrollView style={styles.scroll} contentContainerStyle={styles.meaningsInRoom}>
        {loading ? (
          <LiveView style={[styles.box, styles.waiting]}>
            <Spinner size="small" />
            <Text color="textSecondary">{t("core_translating")}</Text>
          </LiveView>
        ) : data === null ? (
          <View style={[styles.box, styles.failed]}>
            <ErrorState
              mode="inline"
              title={t("core_translation_failed")}
              retryLabel={t("core_retry")}
              onRetry={props.onRetry}
            />
          </View>
        ) : isWord ? (
          <Meanings data={data} />
        ) : (
          <LiveView style={[styles.box, styles.waiting]}>
            <Text color="textSecondary">{t("core_not_a_word")}</Text>
          </LiveView>
        )}
      </ScrollView>
      <View style={styles.actions}>
        <AppButton
          title={t("core_close")}
          variant="muted"
          onPress={onClose}
          style={isWord ? styles.close : styles.add}
          containerStyle={styles.closeBody}
          textStyle={styles.closeText}
        />
        {isWord ? <AddAction {...props} /> : null}
      </View>
    </View>
  );
}

function Header({ word, onClose }: Pick<WordLookupCardProps, "word" | "onClose">) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { speak, isLoading, isPlaying } = useTextToSpeech("word");
  const isSpeaking = isLoading || isPlaying;
  const { width, fontScale } = useWindowSize();
  const size = word.length > LONG_WORD ? "lg" : "xxl";
  const room = (Math.min(width, LAYOUT_MAX_WIDTHS.sheetPopup) - BESIDE_WORD) / fontScale;
  return (
    <View style={styles.header}>
      <Text
        weight="bold"
        accessibilityRole="header"
        style={[styles.word, { fontSize: fittingSize(word, typography.fontSize[size], room) }]}
      >
        {word}
      </Text>
      <IconTouchTarget
        accessibilityLabel={t("search_play_pronunciation")}
        accessibilityState={{ busy: isSpeaking }}
        onPress={() => speak(word.toLowerCase())}
        style={{ backgroundColor: isSpeaking ? colors.accent : colors.accentSubtle }}
      >
        <Volume2 size={22} color={isSpeaking ? colors.onAccent : colors.accentDark} />
      </IconTouchTarget>
      <View style={styles.gap} />
      <CloseButton iconSize={22} onPress={onClose} />
    </View>
  );
}

/** The boxes stand already when the texts come. */
const ARRIVAL = { duration: 200, offsetY: 4 };

function Meanings({ data }: { data: WordTranslation }) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const inContext = contextMeaning(data);
  return (
    <LiveView style={styles.meanings}>
      <View style={[styles.box, !inContext && styles.last]}>
        <FadeInView {...ARRIVAL} style={styles.texts}>
          <Text size="xs" weight="semibold" color="textSecondary">
            {t("core_basic_meaning")}
          </Text>
          <WordDefinition compact emphasis definition={basicMeaning(data) || t("core_no_definition")} />
        </FadeInView>
      </View>
      {inContext ? (
        <View style={[styles.box, styles.last, styles.context]}>
          <FadeInView {...ARRIVAL} style={styles.texts}>
            <View style={styles.label}>
              <Lightbulb size={15} color={colors.accentDark} />
              <Text size="xs" weight="semibold" color="accentDark">
                {t("context_modal_context_meaning")}
              </Text>
            </View>
            <Text lineFactor={1.5}>{inContext}</Text>
          </FadeInView>
        </View>
      ) : null}
    </LiveView>
  );
}

function AddAction({ isAlreadyLearning, addStatus, loading, onAdd }: WordLookupCardProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  if (isAlreadyLearning || addStatus === "added") {
    return (
      <LiveView style={styles.added}>
        <Check size={20} strokeWidth={2.5} color={colors.accentDark} />
        <Text weight="semibold" color="accentDark">
          {t("core_already_learning")}
        </Text>
      </LiveView>
    );
  }
  return (
    <AppButton
      title={t("core_add_to_learning")}
      leftIcon={
        <Plus size={20} strokeWidth={2.5} color={loading ? colors.textSecondary : colors.textInverse} />
      }
      loading={addStatus === "loading"}
      disabled={loading}
      hapticFeedback="threshold"
      onPress={onAdd}
      style={styles.add}
      containerStyle={styles.addBody}
    />
  );
}

const ACTION_HEIGHT = 52;
/** Most answers fill it, longer ones scroll in it: the card stands still when the answer comes. */
const MEANINGS_ROOM = 216;
/** Longer ones would not fit a phone beside the buttons. */
const LONG_WORD = 15;
/** What the header needs for its buttons, gaps and edges. */
const BESIDE_WORD = 160;

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: { flexShrink: 1, paddingTop: spacing.lg, gap: spacing.md },
    header: { flexDirection: "row", alignItems: "center", gap: spacing.sm, paddingHorizontal: spacing.lg },
    word: { flexShrink: 1 },
    gap: { flex: 1 },
    scroll: { flexGrow: 0, flexShrink: 1, height: MEANINGS_ROOM },
    meaningsInRoom: { flexGrow: 1, paddingHorizontal: spacing.lg },
    meanings: { flexGrow: 1, gap: spacing.sm },
    box: { padding: spacing.md, borderRadius: radius.lg, backgroundColor: colors.surfaceSunken },
    texts: { gap: 6 },
    last: { flexGrow: 1 },
    waiting: {
      flex: 1,
      flexDirection: "row",
      alignItems: "center",
      justifyContent: "center",
      gap: spacing.sm,
    },
    failed: { flexGrow: 1, justifyContent: "center" },
    context: { backgroundColor: colors.accentFaint },
    label: { flexDirection: "row", alignItems: "center", gap: 6 },
    actions: { flexDirection: "row", gap: 12, paddingHorizontal: spacing.lg },
    // The other button needs the room: its label is long.
    close: { minWidth: "28%" },
    closeBody: { backgroundColor: colors.controlFill },
    closeText: { color: colors.textPrimary },
    add: { flex: 1 },
    addBody: { paddingHorizontal: 12 },
    added: {
      flex: 1,
      minHeight: ACTION_HEIGHT,
      flexDirection: "row",
      alignItems: "center",
      justifyContent: "center",
      gap: spacing.sm,
      borderRadius: 14,
      backgroundColor: colors.accentSubtle,
    },
  });
