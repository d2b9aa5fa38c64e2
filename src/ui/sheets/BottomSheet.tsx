import { type ReactNode, useEffect } from "react";
import { Animated, StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import type { ThemeColors } from "@/theme/colors";
import { LAYOUT_MAX_WIDTHS, useDeviceClass } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, shadows, spacing } from "@/theme/tokens";
import { CloseButton } from "@/ui/controls/CloseButton";
import { Text } from "@/ui/controls/Text";
import { easeIn, easeOut, timing, useAnimatedValue } from "@/ui/motion";
import { useKeyboardHeight } from "@/ui/useKeyboardHeight";
import { usePresence } from "@/ui/usePresence";
import { SheetLayer } from "./SheetLayer";
import { SheetFoot } from "./SheetScroll";

interface BottomSheetProps {
  visible: boolean;
  /** The user asks to close; the sheet leaves when its owner takes `visible` back. */
  onClose: () => void;
  /** The sheet has left the screen. */
  onDismiss?: () => void;
  /** Tells where in the window its upper edge comes to rest, before it has got there. */
  onPlace?: (top: number) => void;
  /** Drawn inside the screen that holds it instead of over the whole app: for a screen that is itself a sheet. */
  renderAsView?: boolean;
  title?: string;
  /** What a screen reader calls a sheet that draws its own header. */
  label?: string;
  backdropOpacity?: number;
  /** Of the card on tablets. */
  maxWidth?: number;
  /** Phones only. */
  showHandle?: boolean;
  backgroundColor?: string;
  avoidKeyboard?: boolean;
  animateClose?: boolean;
  /** Share of the window's height. */
  maxHeightRatio?: number;
  children?: ReactNode;
}

/** Rises from the bottom edge on phones; a card in the middle of the window on tablets. */
export function BottomSheet({
  visible,
  onClose,
  onDismiss,
  onPlace,
  renderAsView = false,
  title,
  label = title,
  backdropOpacity = 0.4,
  maxWidth = LAYOUT_MAX_WIDTHS.generic,
  showHandle = true,
  backgroundColor,
  avoidKeyboard = false,
  animateClose = true,
  maxHeightRatio = 0.85,
  children,
}: BottomSheetProps) {
  const { colors, isDark } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { isPhone, height } = useDeviceClass();
  const insets = useSafeAreaInsets();

  /** Distance of the sheet below its resting place. */
  const slide = useAnimatedValue(height);
  const dim = useAnimatedValue(0);
  const isPresent = usePresence(
    visible,
    (opening) => {
      if (opening) {
        return Animated.parallel([
          timing(slide, { toValue: 0, duration: 350, easing: easeOut }),
          timing(dim, { toValue: backdropOpacity, duration: 280, easing: easeOut }),
        ]);
      }
      if (!animateClose) return null;
      return Animated.parallel([
        timing(slide, { toValue: height, duration: 280, easing: easeIn }),
        timing(dim, { toValue: 0, duration: 240, easing: easeIn }),
      ]);
    },
    onDismiss,
  );
  const isDrawn = visible || (isPresent && animateClose);
  const keyboardHeight = useKeyboardHeight(isDrawn && avoidKeyboard);
  const foot = isPhone && keyboardHeight === 0 ? Math.max(insets.bottom, spacing.lg) : spacing.lg;

  useEffect(() => {
    if (isPresent) return;
    slide.setValue(height);
    dim.setValue(0);
  }, [isPresent, height, slide, dim]);

  if (!isDrawn) return null;

  const shape = isPhone ? styles.sheet : [styles.card, { maxWidth }];
  const motion = isPhone
    ? { transform: [{ translateY: slide }] }
    : {
        opacity: slide.interpolate({
          inputRange: [0, height],
          outputRange: [1, 0],
          extrapolate: "clamp",
        }),
        transform: [{ scale: slide.interpolate({ inputRange: [0, height], outputRange: [1, 0.96] }) }],
      };

  return (
    <SheetLayer
      inScreen={renderAsView}
      underStatusBar
      label={label}
      centred={!isPhone}
      keyboardHeight={keyboardHeight}
      dim={dim}
      onClose={onClose}
      isLeaving={!visible}
    >
      <Animated.View
        onLayout={({ nativeEvent: { layout } }) =>
          onPlace?.(isPhone ? height - layout.height : (height - layout.height) / 2)
        }
        style={[
          shape,
          isDark && styles.darkEdge,
          {
            maxHeight: height * maxHeightRatio,
            paddingBottom: foot,
            backgroundColor: backgroundColor ?? colors.background,
          },
          motion,
        ]}
      >
        {isPhone && showHandle ? <View style={styles.handle} /> : null}
        {title ? (
          <View style={[styles.header, !isPhone && { paddingTop: spacing.lg }]}>
            <Text size="lg" weight="bold" accessibilityRole="header" style={styles.title}>
              {title}
            </Text>
            <CloseButton size={28} hitSlop={12} onPress={onClose} />
          </View>
        ) : null}
        <SheetFoot value={foot}>{children}</SheetFoot>
      </Animated.View>
    </SheetLayer>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    sheet: {
      flexShrink: 1,
      borderTopLeftRadius: radius.xl,
      borderTopRightRadius: radius.xl,
      ...shadows.lg,
    },
    card: {
      flexShrink: 1,
      width: "100%",
      borderRadius: radius.xl,
    },
    // Its colour is that of the dimmed screen below.
    darkEdge: { borderWidth: StyleSheet.hairlineWidth, borderColor: colors.border },
    handle: {
      alignSelf: "center",
      width: 36,
      height: 5,
      marginTop: 8,
      marginBottom: 4,
      borderRadius: 3,
      backgroundColor: colors.border,
    },
    header: {
      flexDirection: "row",
      alignItems: "center",
      gap: spacing.md,
      paddingHorizontal: spacing.lg,
      paddingBottom: spacing.md,
    },
    title: { flex: 1 },
  });
