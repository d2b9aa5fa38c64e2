/*
 * Shows a freshly made custom tutor with face, name, badge and sample text, and lets the learner
 * hear the voice before going on or back. The preview hook holds the loading, playing and error
 * state; the button only draws that state and reports presses. A press stops a running preview and
 * otherwise starts one for this tutor. Errors come back through the same hook and end as toasts,
 * while confirming and going back are left to the parent.
 */
import Square from "lucide-react-native/icons/square";
import Volume2 from "lucide-react-native/icons/volume-2";
import { useEffect } from "react";
import { StyleSheet, View } from "react-native";
import { resolvePersonaAvatar } from "@/features/tutors/avatars";
import type { CustomPersona } from "@/features/tutors/personasApi";
import { usePersonaPreview } from "@/features/tutors/preview/usePersonaPreview";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { PressableScale } from "@/ui/controls/PressableScale";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { showToast } from "@/ui/Toast";
import { CreatorStep } from "./CreatorStep";
import { TutorRing } from "./TutorRing";

interface GeneratedTutorProps {
  tutor: CustomPersona;
  language: string;
  confirmLabel: string;
  onBack: () => void;
  onConfirm: () => void;
}

/** The tutor that was made, to be heard before it is taken. */
export function GeneratedTutor({ tutor, language, confirmLabel, onBack, onConfirm }: GeneratedTutorProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const preview = usePersonaPreview(language);

  // The toast belongs in an effect keyed on the error: a render that leaves the error unchanged,
  // such as one for a new loading state, does not show it again. Busy audio is only a warning, any
  // other error counts as a failure, and an empty error shows nothing.
  useEffect(() => {
    if (preview.error === "audio_busy") showToast(t("core_voice_preview_busy"), "warn");
    else if (preview.error) showToast(t("core_voice_preview_failed"), "error");
  }, [preview.error]);

  // The avatar lookup gets a list holding just this tutor, so the caller needs no list of
  // personas. Without a preview text the quote box is left out altogether, as its padding and
  // background would otherwise show an empty panel.
  return (
    <CreatorStep
      back={{ label: t("core_voice_back_to_edit"), onPress: onBack }}
      next={{ label: confirmLabel, onPress: onConfirm }}
    >
      <View style={styles.tutor}>
        <TutorRing source={resolvePersonaAvatar(tutor.id, [tutor])} />
        <Text accessibilityRole="header" size="xl" weight="bold" align="center">
          {tutor.displayName}
        </Text>
        <View style={styles.badge}>
          <Text size="xs" weight="semibold" color="accentDark">
            {t("core_voice_custom_badge")}
          </Text>
        </View>
        <PreviewButton
          isLoading={preview.isLoading}
          isPlaying={preview.isPlaying}
          onPress={() => (preview.isPlaying ? preview.stop() : void preview.play(tutor))}
        />
        {tutor.previewText ? (
          <View style={styles.quote}>
            <Text align="center" lineFactor={1.5} style={styles.quoted}>
              {tutor.previewText}
            </Text>
          </View>
        ) : null}
      </View>
    </CreatorStep>
  );
}

interface PreviewButtonProps {
  isLoading: boolean;
  isPlaying: boolean;
  onPress: () => void;
}

/**
 * Loading wins over playing for the icon, and blocks presses, so a preview can be neither started
 * twice nor stopped while it loads. The label and colour follow playing alone.
 */
function PreviewButton({ isLoading, isPlaying, onPress }: PreviewButtonProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  // One string serves as visible text and as accessibility label, so the two cannot drift apart.
  const label = t(isPlaying ? "core_voice_stop_speaking" : "core_voice_preview_voice");
  const ink = isPlaying ? colors.danger : colors.accentDark;
  // The capital letter matters: JSX would take a lowercase name for a built-in element instead of
  // this variable.
  const Icon = isPlaying ? Square : Volume2;
  return (
    <PressableScale
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ disabled: isLoading, busy: isLoading }}
      disabled={isLoading}
      scaleTo={0.96}
      onPress={onPress}
      containerStyle={[styles.preview, { borderColor: ink }]}
    >
      {isLoading ? <Spinner /> : <Icon size={18} color={ink} />}
      <ControlText style={[styles.previewText, { color: ink }]}>{label}</ControlText>
    </PressableScale>
  );
}

/**
 * Both components above read this sheet, and only while rendering, when the constant is already
 * set. The button's border has a width here but no colour, because that changes with playing.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    tutor: { alignItems: "center", gap: 12 },
    badge: {
      paddingHorizontal: 10,
      paddingVertical: 3,
      borderRadius: radius.full,
      backgroundColor: colors.accentSubtle,
    },
    preview: {
      flexDirection: "row",
      alignItems: "center",
      justifyContent: "center",
      gap: spacing.sm,
      minWidth: 168,
      minHeight: 44,
      marginTop: spacing.xs,
      paddingHorizontal: 20,
      borderWidth: 1.5,
      borderRadius: radius.full,
      backgroundColor: colors.surface,
    },
    previewText: { fontSize: 15, fontWeight: "600" },
    quote: {
      alignSelf: "stretch",
      marginTop: spacing.sm,
      padding: spacing.md,
      borderRadius: radius.lg,
      backgroundColor: colors.surface,
    },
    quoted: { fontStyle: "italic" },
  });
