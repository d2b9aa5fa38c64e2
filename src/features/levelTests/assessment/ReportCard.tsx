import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { fittingSize } from "@/features/words/fittingSize";
import { useWindowSize } from "@/platform/windowSize";
import type { ThemeColors } from "@/theme/colors";
import { useDeviceClass, useSideMargin } from "@/theme/deviceClass";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { AppCard } from "@/ui/controls/AppCard";
import { Text } from "@/ui/controls/Text";
import { OrvoPicture } from "@/ui/drawings/OrvoPicture";
import { bandLabel } from "./bands";

interface ReportCardProps {
  title: string;
  /** What came out, in the largest letters there are. */
  figure: string;
  /** Where the figure still counts up, what it ends with: it is as large as this can be. */
  finalFigure?: string;
  /** Under the figure: what it counts, or how fast the learner was. */
  caption?: string;
  /** What somebody of this level can do. */
  anchor?: string;
  /** Where the figure is not the level itself. */
  band?: string;
  children?: ReactNode;
}

const MEDAL = 128;
const PADDING = 20;
const LARGEST_FIGURE = 56;

/** As large as a figure can be beside the medal. */
function useFigureSize(figure: string): number {
  const { width } = useDeviceClass();
  const { fontScale } = useWindowSize();
  const room = width - 2 * (useSideMargin() + PADDING) - MEDAL - spacing.sm;
  return fittingSize(figure, LARGEST_FIGURE, room / fontScale);
}

/** The result first, with Orvo who brings the medal; below it whatever explains it. */
export function ReportCard(props: ReportCardProps) {
  const { title, figure, finalFigure = figure, caption, anchor, band, children } = props;
  const styles = useThemedStyles(createStyles);
  const fontSize = useFigureSize(finalFigure);
  return (
    <AppCard style={styles.card}>
      <View style={styles.hero}>
        <View style={styles.top}>
          <View style={styles.texts}>
            <Text size="sm" weight="semibold" accessibilityRole="header" style={styles.title}>
              {title}
            </Text>
            <Text numberOfLines={1} adjustsFontSizeToFit style={[styles.figure, { fontSize }]}>
              {figure}
            </Text>
            {caption ? (
              <Text size="sm" weight="semibold" style={styles.ink}>
                {caption}
              </Text>
            ) : null}
          </View>
          <OrvoPicture name="medal" size={MEDAL} />
        </View>
        {anchor || band ? (
          <View style={styles.anchor}>
            <Text weight="semibold" lineFactor={1.4} style={[styles.ink, styles.sentence]}>
              {anchor}
            </Text>
            {band ? (
              <View style={styles.badge}>
                <Text size="lg" weight="bold" style={styles.badgeText}>
                  {bandLabel(band)}
                </Text>
              </View>
            ) : null}
          </View>
        ) : null}
      </View>
      {children ? <View style={styles.details}>{children}</View> : null}
    </AppCard>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: { padding: 0, borderRadius: radius.xl },
    hero: { gap: spacing.md, padding: PADDING, backgroundColor: colors.homeHeroBg },
    top: { flexDirection: "row", alignItems: "center", gap: spacing.sm },
    texts: { flex: 1 },
    title: { color: colors.homeHeroTextSub },
    figure: {
      lineHeight: 68,
      fontWeight: typography.fontWeight.extrabold,
      fontVariant: ["tabular-nums"],
      color: colors.homeHeroText,
    },
    ink: { color: colors.homeHeroText },
    anchor: {
      flexDirection: "row",
      alignItems: "center",
      gap: 12,
      paddingVertical: 10,
      paddingHorizontal: 14,
      borderRadius: radius.lg,
      backgroundColor: colors.articlesSegIdleBg,
    },
    sentence: { flex: 1 },
    badge: {
      paddingHorizontal: 14,
      paddingVertical: 6,
      borderRadius: radius.md,
      backgroundColor: colors.homeHeroCtaBg,
    },
    badgeText: { color: colors.homeHeroCtaText },
    details: { gap: spacing.md, padding: PADDING },
  });
