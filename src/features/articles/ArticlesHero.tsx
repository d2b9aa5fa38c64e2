import { StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { DeskIllustration } from "@/features/articles/writing/DeskIllustration";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { SHEET_LIP_HEIGHT, spacing, topInsetPadding, typography } from "@/theme/tokens";
import { CLIPPED } from "@/ui/clipped";
import { Text } from "@/ui/controls/Text";
import { HeroArtColumn } from "@/ui/HeroArtColumn";
import { HeroFade } from "@/ui/HeroFade";
import { PageContainer } from "@/ui/PageContainer";
import { SheetLip } from "@/ui/sheets/SheetLip";
import { type ArticlesSegment, ArticlesSegmentRow } from "./ArticlesSegmentRow";

interface ArticlesHeroProps {
  title: string;
  subtitle: string;
  segments: ArticlesSegment[];
  onSelectSegment: (key: ArticlesSegment["key"]) => void;
  onHeightChange?: (height: number) => void;
}

/** The head of the Articles tab; it scrolls away with the content. */
export function ArticlesHero({
  title,
  subtitle,
  segments,
  onSelectSegment,
  onHeightChange,
}: ArticlesHeroProps) {
  const { colors, isDark } = useTheme();
  const styles = useThemedStyles(createStyles);
  const insets = useSafeAreaInsets();
  return (
    <View
      onLayout={({ nativeEvent }) => onHeightChange?.(nativeEvent.layout.height)}
      style={[styles.hero, { paddingTop: topInsetPadding(insets.top) }]}
    >
      <HeroFade from={colors.articlesHeroBg} to={colors.articlesHeroBgDeep} />
      <View style={styles.art}>
        <HeroArtColumn>
          <View aria-hidden style={[styles.illustration, isDark && styles.faint]}>
            <DeskIllustration />
          </View>
        </HeroArtColumn>
      </View>
      <PageContainer inset>
        <Text accessibilityRole="header" style={styles.title}>
          {title}
        </Text>
        <Text numberOfLines={3} style={styles.subtitle}>
          {subtitle}
        </Text>
        <ArticlesSegmentRow segments={segments} onSelect={onSelectSegment} />
      </PageContainer>
      <SheetLip />
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    hero: {
      paddingBottom: SHEET_LIP_HEIGHT + spacing.md,
      backgroundColor: colors.articlesHeroBg,
    },
    // Not the hero itself, whose lip reaches a little further.
    art: { ...StyleSheet.absoluteFill, overflow: CLIPPED, pointerEvents: "none" },
    illustration: {
      position: "absolute",
      right: -12,
      bottom: -44,
      width: 210,
      height: 225,
      pointerEvents: "none",
    },
    faint: { opacity: 0.3 },
    title: {
      fontSize: 34,
      lineHeight: 41,
      fontWeight: typography.fontWeight.extrabold,
      letterSpacing: 0.2,
      color: colors.homeHeroText,
    },
    subtitle: {
      marginTop: spacing.xs,
      marginBottom: spacing.md,
      // Clear of the illustration.
      paddingRight: 119,
      fontSize: typography.fontSize.sm,
      lineHeight: 20,
      color: colors.homeHeroTextSub,
    },
  });
