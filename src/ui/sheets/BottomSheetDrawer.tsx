import { type ReactNode, useLayoutEffect, useRef, useState } from "react";
import { Animated, LayoutAnimation, StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import type { ThemeColors } from "@/theme/colors";
import { LAYOUT_MAX_WIDTHS, useWindowDeviceClass } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, shadows, spacing } from "@/theme/tokens";
import { CLIPPED } from "@/ui/clipped";
import { useKeyboardHeight } from "@/ui/useKeyboardHeight";
import { usePagePop } from "@/ui/usePagePop";
import { Covered } from "./Covered";
import { DrawerHeader } from "./DrawerHeader";
import { type DrawerPage, DrawerPages } from "./DrawerPages";
import { SheetLayer } from "./SheetLayer";
import { SheetFoot } from "./SheetScroll";
import { useDrawerMotion } from "./useDrawerMotion";

export type { DrawerPage };

interface BottomSheetDrawerProps<Page extends DrawerPage> {
  visible: boolean;
  /** The user asks to close; the owner takes `visible` back or leaves its route. */
  onClose: () => void;
  title?: string;
  /** At the right of the header. */
  actions?: ReactNode;
  backdropOpacity?: number;
  /** Height on phones, as a share of the window's. */
  heightRatio?: number;
  /** Only as tall as the content while no page is pushed: on phones, over the whole app. */
  hugContent?: boolean;
  /** Greatest height of a drawer that hugs its content, as a share of the window's. */
  maxHeightRatio?: number;
  topRadius?: number;
  /** Drawn inside the screen that holds it instead of over the whole app. */
  renderAsView?: boolean;
  /** Phones only. */
  showHandle?: boolean;
  /** No header while no page is pushed. */
  hideHeader?: boolean;
  /** Colour while no page is pushed. */
  surfaceColor?: string;
  children?: ReactNode;
  /** The pushed pages, bottom first. Works together with the next two only. */
  pageStack?: readonly Page[];
  renderPage?: (page: Page, index: number) => ReactNode;
  /** Asks the owner to remove the top page. */
  onPopPage?: () => void;
}

export const TABLET_HEIGHT_RATIO = 0.85;

/** A tall sheet with a header, for content that needs most of the screen and may push pages of its own. */
export function BottomSheetDrawer<Page extends DrawerPage>({
  visible,
  onClose,
  title,
  actions,
  backdropOpacity = 0.45,
  heightRatio = 0.92,
  hugContent = false,
  maxHeightRatio = 0.88,
  topRadius = radius.xxl,
  renderAsView = false,
  showHandle = true,
  hideHeader = false,
  surfaceColor,
  children,
  pageStack,
  renderPage,
  onPopPage,
}: BottomSheetDrawerProps<Page>) {
  const { colors, isDark } = useTheme();
  const styles = useThemedStyles(createStyles);
  const insets = useSafeAreaInsets();
  const { isPhone, width, height } = useWindowDeviceClass();
  const isTyping = useKeyboardHeight(visible) > 0;

  const pages = pageStack && renderPage && onPopPage ? pageStack : [];
  const topPage = pages.at(-1);

  const canHug = hugContent && isPhone && !renderAsView;
  const isHugging = canHug && !topPage;
  const fullHeight = height * heightRatio;
  const hugLimit = height * maxHeightRatio;
  const [hugHeight, setHugHeight] = useState(0);
  /** The drawer always has its greatest height; how far it stands below the window's edge makes it lower. */
  const frameHeight = canHug ? Math.max(fullHeight, hugLimit) : fullHeight;
  const { slide, card, dim } = useDrawerMotion({
    visible,
    moves: !renderAsView || (!isPhone && visible),
    hiddenAt: frameHeight,
    shownAt: frameHeight - (isHugging ? hugHeight : fullHeight),
    backdropOpacity,
  });
  const { isLeaving, startPop, finishPop } = usePagePop(topPage?.key, onPopPage);

  const depth = pages.length;
  const shownDepth = useRef(depth);
  useLayoutEffect(() => {
    if (!isPhone && shownDepth.current !== depth) {
      LayoutAnimation.configureNext(LayoutAnimation.Presets.easeInEaseOut);
    }
    shownDepth.current = depth;
  }, [depth, isPhone]);

  if (!visible) return null;

  const pop = topPage && (isPhone ? startPop : onPopPage);
  const header = (!hideHeader || topPage) && (
    <DrawerHeader
      title={topPage?.title ?? title}
      actions={topPage?.actions ?? actions}
      centred={isPhone}
      onBack={pop ?? (isPhone && renderAsView ? onClose : undefined)}
      onClose={isPhone && renderAsView ? undefined : onClose}
    />
  );
  const foot = isPhone && !isTyping ? Math.max(insets.bottom, spacing.md) : spacing.md;
  const backgroundColor = (!topPage && surfaceColor) || colors.background;

  const frame = isPhone
    ? [
        { height: frameHeight, borderTopLeftRadius: topRadius, borderTopRightRadius: topRadius },
        !renderAsView && { transform: [{ translateY: slide }] },
      ]
    : [
        styles.card,
        {
          maxHeight: height * TABLET_HEIGHT_RATIO,
          borderRadius: topRadius,
          opacity: card,
          transform: [{ scale: card.interpolate({ inputRange: [0, 1], outputRange: [0.96, 1] }) }],
        },
      ];
  const isFilled = isPhone && !isHugging;
  const room = isFilled ? styles.filling : styles.shrinking;

  return (
    <SheetLayer
      inScreen={renderAsView}
      label={title}
      centred={!isPhone}
      dim={isPhone && renderAsView ? backdropOpacity : dim}
      onClose={onClose}
    >
      <SheetFoot value={foot}>
        <Animated.View style={[styles.drawer, isDark && styles.darkEdge, { backgroundColor }, frame]}>
          <View
            // Always there: browsers measure only what had a listener from the start.
            onLayout={({ nativeEvent }) => {
              if (isHugging) setHugHeight(nativeEvent.layout.height);
            }}
            style={[
              { paddingBottom: foot },
              isFilled ? { height: fullHeight } : isPhone ? { maxHeight: hugLimit } : styles.shrinking,
            ]}
          >
            {isPhone && showHandle ? <View style={styles.handle} /> : null}
            {header}
            <View style={room}>
              {/* On either device in the same place: turning it must not begin the content anew. */}
              <Covered when={topPage !== undefined} style={!isPhone && topPage ? styles.hidden : room}>
                {children}
              </Covered>
              {renderPage ? (
                <DrawerPages
                  pages={pages}
                  renderPage={renderPage}
                  isStack={isPhone}
                  width={width}
                  isLeaving={isLeaving}
                  onLeft={({ key }) => finishPop(key)}
                />
              ) : null}
            </View>
          </View>
        </Animated.View>
      </SheetFoot>
    </SheetLayer>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    drawer: { overflow: CLIPPED, ...shadows.lg },
    card: { width: "100%", maxWidth: LAYOUT_MAX_WIDTHS.generic },
    // Its colour is that of the dimmed screen below.
    darkEdge: { borderWidth: StyleSheet.hairlineWidth, borderColor: colors.border },
    handle: {
      alignSelf: "center",
      width: 40,
      height: 4,
      marginTop: 8,
      marginBottom: 4,
      borderRadius: radius.full,
      backgroundColor: colors.gray300,
    },
    filling: { flex: 1 },
    shrinking: { flexShrink: 1 },
    hidden: { display: "none" },
  });
