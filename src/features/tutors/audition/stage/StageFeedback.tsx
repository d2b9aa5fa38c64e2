/*
 * Shows a small notice at the top of the stage while a tutor loads or after loading has failed.
 * Loading comes first; otherwise it is a failure, with a button if onRetry is given and a plain
 * alert if not. When a picture of the tutor is already there, the visible words are cut down,
 * while screen readers still get the full message.
 */
import RotateCcw from "lucide-react-native/icons/rotate-ccw";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { TutorStagePalette } from "@/features/tutors/audition/kit/palette";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useReduceMotion } from "@/theme/reduceMotion";
import { radius } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Spinner } from "@/ui/controls/Spinner";

interface StageFeedbackProps {
  name: string;
  palette: TutorStagePalette;
  isLoading: boolean;
  /** A picture of the tutor is there meanwhile. */
  hasPicture: boolean;
  /**
   * Undefined means that trying again is not possible, and the notice cannot be pressed.
   */
  onRetry: (() => void) | undefined;
}

/** What becomes of a tutor who is on the way to the stage. */
export function StageFeedback({ name, palette, isLoading, hasPicture, onRetry }: StageFeedbackProps) {
  const { t } = useMobileCoreI18n();
  // Takes away the spinner. With a picture present nothing is then visible while loading, and only
  // the accessibility label tells of it.
  const reduceMotion = useReduceMotion();
  // The pill keeps words readable on the stage; a lone spinner over a picture goes without it.
  const look = [styles.pill, { backgroundColor: palette.bg }];
  const text = (words: string) => (
    <ControlText style={[styles.text, { color: palette.tx2 }]}>{words}</ControlText>
  );
  const failed = t("core_load_failed");

  if (isLoading) {
    // Names the tutor, which the visible text does not.
    const label = `${name} · ${t("core_loading")}`;
    return (
      <View style={styles.place}>
        <View
          accessible
          accessibilityRole="progressbar"
          accessibilityLabel={label}
          style={hasPicture ? undefined : look}
        >
          {reduceMotion ? null : (
            <View aria-hidden>
              <Spinner tint={palette.accent} />
            </View>
          )}
          {hasPicture ? null : text(t("core_loading"))}
        </View>
      </View>
    );
  }
  if (!onRetry) {
    return (
      <View style={styles.place}>
        <View role="alert" style={look}>
          {text(failed)}
        </View>
      </View>
    );
  }
  // With a picture the button says only "retry", so its label has to carry the name and the
  // failure too.
  return (
    <View style={styles.place}>
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityLabel={`${name} · ${failed} · ${t("core_retry")}`}
        onPress={onRetry}
        style={dimsWhenPressed(look, 0.65)}
      >
        <RotateCcw size={13} color={palette.tx2} />
        {text(hasPicture ? t("core_retry") : `${failed} · ${t("core_retry")}`)}
      </AnalyticsPressable>
    </View>
  );
}

/**
 * The row spans the full width, and "box-none" keeps its empty sides from catching touches meant
 * for the stage.
 */
const styles = StyleSheet.create({
  place: { position: "absolute", top: 8, left: 0, right: 0, alignItems: "center", pointerEvents: "box-none" },
  pill: {
    flexDirection: "row",
    alignItems: "center",
    gap: 7,
    paddingHorizontal: 12,
    paddingVertical: 7,
    borderRadius: radius.full,
  },
  text: { fontSize: 12.5 },
});
