import type { LucideIcon } from "lucide-react-native";
import { type ReactNode, useEffectEvent, useLayoutEffect, useState } from "react";
import { Animated, type LayoutChangeEvent, StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { SCREEN_PADDING_H, spacing, topInsetPadding, typography } from "@/theme/tokens";
import { CLIPPED } from "@/ui/clipped";
import { Text } from "@/ui/controls/Text";
import { OrvoIcon } from "@/ui/drawings/OrvoIcon";
import { HeroArtColumn } from "@/ui/HeroArtColumn";
import { HeroFade } from "@/ui/HeroFade";
import { PageContainer } from "@/ui/PageContainer";
import { Covered } from "@/ui/sheets/Covered";
import { SheetLip } from "@/ui/sheets/SheetLip";
import { heroHeights, SHELF_TRAVEL, SUBTITLE_HEIGHT, TITLE_HEIGHT, whileScrolling } from "./heroCollapse";

interface WordbookHeroProps {
  title: string;
  /** Stays at the top once the hero is collapsed, with the colour of its wordbook before it. */
  collapsedTitle: string;
  coverColor?: string;
  subtitle: string;
  shelf?: ReactNode;
  /** The shelf has faded away and takes no touches. */
  shelfHidden: boolean;
  /** Drawn large and faint behind the title; `artLogo` is the mascot. */
  artIcon?: LucideIcon;
  artLogo?: boolean;
  /** How far the page below is scrolled. */
  scrollY: Animated.Value;
  onExpandedHeightChange?: (height: number) => void;
  onCollapsedHeightChange?: (height: number) => void;
  onTravelChange?: (travel: number, swap: number) => void;
}

function useMeasured(usual: number, extra = 0) {
  const [height, setHeight] = useState<number>();
  const measure = ({ nativeEvent }: LayoutChangeEvent) => {
    const measured = nativeEvent.layout.height + extra;
    // Whatever differs by less is the same height.
    if (height === undefined || Math.abs(measured - height) >= 1) setHeight(measured);
  };
  return { height: height ?? usual, isKnown: height !== undefined, measure };
}

/** The head of the Wordbook tab. As the page scrolls, first the shelf goes, then the title makes way for a smaller one. */
export function WordbookHero(props: WordbookHeroProps) {
  const { title, collapsedTitle, coverColor, subtitle, shelf, shelfHidden, scrollY } = props;
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const insets = useSafeAreaInsets();
  const titleBlock = useMeasured(TITLE_HEIGHT);
  const subtitleBlock = useMeasured(SUBTITLE_HEIGHT, SUBTITLE_MARGIN);
  const isKnown = titleBlock.isKnown && subtitleBlock.isKnown;

  const topInset = topInsetPadding(insets.top);
  const hasShelf = Boolean(shelf);
  const { expanded, collapsed, travel, shelfTravel, swap } = heroHeights({
    topInset,
    titleHeight: titleBlock.height,
    subtitleHeight: subtitleBlock.height,
    hasShelf,
  });

  const report = useEffectEvent(() => {
    props.onExpandedHeightChange?.(expanded);
    props.onCollapsedHeightChange?.(collapsed);
    props.onTravelChange?.(travel, swap);
  });
  useLayoutEffect(() => {
    if (isKnown) report();
  }, [isKnown, expanded, collapsed, travel, swap]);

  const over = (range: [number, number], values: [number, number]) => whileScrolling(scrollY, range, values);
  const titlePhase = (share: number) => shelfTravel + share * (travel - shelfTravel);
  const rise = { transform: [{ translateY: over([0, travel], [0, -travel]) }] };

  return (
    <View style={[styles.hero, { height: expanded, paddingTop: topInset }]}>
      <Animated.View style={[styles.background, { height: expanded }, rise]}>
        <HeroFade from={colors.wordbookHeroBg} to={colors.wordbookHeroBgDeep} />
        <Animated.View style={[styles.art, { opacity: over([titlePhase(0), titlePhase(0.5)], [0.3, 0]) }]}>
          <HeroArtColumn>
            <HeroArt icon={props.artIcon} logo={props.artLogo} />
          </HeroArtColumn>
        </Animated.View>
        <SheetLip />
      </Animated.View>
      {/* What scrolls on goes under the collapsed hero softly. */}
      <Animated.View
        style={[styles.edge, { top: collapsed, opacity: over([travel, travel + EDGE_HEIGHT], [0, 1]) }]}
      >
        <HeroFade from={colors.background} to={`${colors.background}00`} height={EDGE_HEIGHT} />
      </Animated.View>
      <PageContainer inset style={styles.passing}>
        <View onLayout={titleBlock.measure}>
          <Animated.View style={{ opacity: over([titlePhase(0), titlePhase(0.5)], [1, 0]) }}>
            <Text accessibilityRole="header" style={[styles.title, styles.expandedTitle]}>
              {title}
            </Text>
          </Animated.View>
          <Animated.View
            aria-hidden
            style={[styles.collapsedRow, { opacity: over([titlePhase(0.5), titlePhase(1)], [0, 1]) }]}
          >
            {coverColor ? <View style={[styles.bar, { backgroundColor: coverColor }]} /> : null}
            <Text
              numberOfLines={1}
              adjustsFontSizeToFit
              minimumFontScale={0.7}
              style={[styles.title, styles.collapsedTitle]}
            >
              {collapsedTitle}
            </Text>
          </Animated.View>
        </View>
        <Animated.View
          onLayout={subtitleBlock.measure}
          style={[
            styles.subtitleRow,
            {
              opacity: over([titlePhase(0), titlePhase(0.6)], [1, 0]),
              transform: [{ translateY: over([titlePhase(0), titlePhase(1)], [0, -subtitleBlock.height]) }],
            },
          ]}
        >
          <Text style={styles.subtitle}>{subtitle}</Text>
        </Animated.View>
      </PageContainer>
      {shelf ? (
        <Animated.View
          style={[
            styles.shelf,
            shelfHidden && styles.passing,
            {
              opacity: over([0, 0.75 * shelfTravel], [1, 0]),
              transform: [
                { translateY: over([0, shelfTravel], [0, -SHELF_TRAVEL / 2]) },
                { scaleY: over([0, shelfTravel], [1, 0]) },
              ],
            },
          ]}
        >
          <Covered when={shelfHidden}>{shelf}</Covered>
        </Animated.View>
      ) : null}
    </View>
  );
}

function HeroArt({ icon: Icon, logo }: { icon?: LucideIcon; logo?: boolean }) {
  const { isDark } = useTheme();
  const color = isDark ? "#7FD9AE" : "#3E9A72";
  return (
    <View aria-hidden style={artBox}>
      {logo ? <OrvoIcon size={188} color={color} /> : null}
      {Icon && !logo ? <Icon size={206} strokeWidth={1.2} color={color} /> : null}
    </View>
  );
}

const SUBTITLE_MARGIN = 2;
const EDGE_HEIGHT = 16;

const artBox = {
  position: "absolute",
  right: -12,
  bottom: -36,
  width: 228,
  height: 228,
  alignItems: "center",
  justifyContent: "center",
} as const;

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    hero: {
      position: "absolute",
      top: 0,
      left: 0,
      right: 0,
      overflow: CLIPPED,
      pointerEvents: "box-none",
    },
    background: {
      position: "absolute",
      right: 0,
      bottom: 0,
      left: 0,
      backgroundColor: colors.wordbookHeroBg,
      pointerEvents: "none",
    },
    art: { ...StyleSheet.absoluteFill, overflow: CLIPPED },
    edge: { position: "absolute", right: 0, left: 0, height: EDGE_HEIGHT, pointerEvents: "none" },
    title: {
      lineHeight: TITLE_HEIGHT,
      fontWeight: typography.fontWeight.extrabold,
      letterSpacing: 0.2,
      color: colors.homeHeroText,
    },
    expandedTitle: { fontSize: 34 },
    collapsedRow: {
      position: "absolute",
      top: 0,
      left: 0,
      right: 0,
      height: TITLE_HEIGHT,
      flexDirection: "row",
      alignItems: "center",
      gap: 8,
    },
    bar: { width: 4, height: 22, borderRadius: 2 },
    collapsedTitle: { flexShrink: 1, fontSize: 26 },
    // Clear of the art.
    subtitleRow: { marginTop: SUBTITLE_MARGIN, paddingRight: 216 - SCREEN_PADDING_H },
    subtitle: { fontSize: typography.fontSize.sm, lineHeight: 20, color: colors.homeHeroTextSub },
    shelf: { marginTop: spacing.lg, pointerEvents: "box-none" },
    passing: { pointerEvents: "none" },
  });
