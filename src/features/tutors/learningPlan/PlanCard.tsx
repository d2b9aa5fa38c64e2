/*
 * Shows the head of a plan: title, a badge once it is completed, and a plate with the progress bar
 * and lesson count. The plan arrives ready to show, while the tutor is looked up here from the
 * persona key and the learner's own tutors. If no figure is found, the title gets the full width.
 * Figure and plate are positioned absolutely, so the paddings of the texts have to keep their room
 * free.
 */
import { Image } from "expo-image";
import CircleCheck from "lucide-react-native/icons/circle-check";
import { StyleSheet, View } from "react-native";
import { resolvePersonaFigure } from "@/features/tutors/avatars";
import { useCustomPersonas, useSelectedPersonaKey } from "@/features/tutors/queries";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { ProgressBar } from "@/ui/controls/ProgressBar";
import { Text } from "@/ui/controls/Text";
import { Swells } from "@/ui/drawings/Swells";
import type { ShownPlan } from "./shownPlan";

/**
 * Side of the square figure, larger than its window of 126: shifted left by 38, it shows its
 * columns 38 to 164 and the rest is clipped.
 */
const FIGURE = 190;
/** Longer titles are set smaller. */
const LONG_TITLE = 27;

/** What the plan is called and how far it has come, with the tutor who looks forward to the rest. */
export function PlanCard({ plan, personaKey }: { plan: ShownPlan; personaKey?: string }) {
  const { t } = useMobileCoreI18n();
  const { colors, isDark } = useTheme();
  const styles = useThemedStyles(createStyles);
  // The prop is optional; the hook's answer is used from here on, not the prop itself.
  const tutor = useSelectedPersonaKey(personaKey).personaKey;
  const figure = resolvePersonaFigure(tutor, useCustomPersonas().data);
  // The bar is drawn from `progress`, the label from `current` and `total`. They are separate
  // fields of the plan, and nothing here derives one from the other.
  const { title, isCompleted, progress, current, total } = plan;
  // A title of 27 characters is still set in "xl", one of 28 in "lg"; either is cut after two
  // lines.
  return (
    <View style={styles.card}>
      <Swells />
      {figure ? (
        <View aria-hidden style={styles.tutor}>
          <View style={[styles.disc, { opacity: isDark ? 0.1 : 0.42 }]} />
          <Image accessible={false} source={figure as number} style={styles.figure} />
        </View>
      ) : null}
      <View style={[styles.texts, figure !== null && styles.besideTutor]}>
        <Text
          size={title.length > LONG_TITLE ? "lg" : "xl"}
          weight="extrabold"
          numberOfLines={2}
          lineFactor={1.2}
          color="homeHeroText"
        >
          {title}
        </Text>
        {isCompleted ? (
          <View style={styles.badge}>
            <CircleCheck size={13} strokeWidth={2.4} color={colors.homeHeroChipText} />
            <Text size="xs" weight="bold" color="homeHeroChipText">
              {t("core_voice_plan_completed")}
            </Text>
          </View>
        ) : null}
      </View>
      <View
        style={[
          styles.plate,
          { backgroundColor: isDark ? "rgba(18,140,86,0.72)" : "rgba(242,250,246,0.86)" },
        ]}
      >
        <ProgressBar
          percent={progress}
          height={8}
          color="homeHeroCtaBg"
          trackColor="accentLight"
          style={styles.bar}
        />
        <Text size="xs" weight="bold" color="homeHeroText">
          {t("voice_plan_progress_label", { current, total })}
        </Text>
      </View>
    </View>
  );
}

/**
 * Several sizes must change together. The plate is at least 40 high and 8 from the bottom, so the
 * figure's window ends at 48 and the texts keep 56 free. The window takes 126 plus 8 from the
 * right, and 138 of padding leaves a gap of 4 beside it.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: {
      minHeight: 148,
      marginBottom: spacing.sm,
      overflow: "hidden",
      borderRadius: 20,
      borderCurve: "continuous",
      backgroundColor: colors.homeHeroBg,
    },
    // The plate below stands in front of the figure.
    tutor: {
      position: "absolute",
      top: 0,
      right: 8,
      bottom: 48,
      width: 126,
      overflow: "hidden",
      pointerEvents: "none",
    },
    disc: {
      position: "absolute",
      top: 10,
      left: 0,
      width: 124,
      height: 124,
      borderRadius: 62,
      backgroundColor: "#FFFFFF",
    },
    figure: { position: "absolute", top: -18, left: -38, width: FIGURE, height: FIGURE },
    texts: { flex: 1, justifyContent: "center", gap: spacing.xs, padding: spacing.md, paddingBottom: 56 },
    besideTutor: { paddingRight: 138 },
    badge: {
      alignSelf: "flex-start",
      flexDirection: "row",
      alignItems: "center",
      gap: 4,
      paddingHorizontal: 8,
      paddingVertical: 3,
      borderRadius: radius.full,
      backgroundColor: colors.homeHeroChipBg,
    },
    plate: {
      position: "absolute",
      right: 8,
      bottom: 8,
      left: 8,
      minHeight: 40,
      flexDirection: "row",
      alignItems: "center",
      gap: spacing.sm + 4,
      paddingHorizontal: 12,
      borderRadius: 14,
    },
    bar: { flex: 1 },
  });
