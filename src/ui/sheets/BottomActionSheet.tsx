import { type ReactNode, useRef } from "react";
import { Animated, Easing, ScrollView, StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { LAYOUT_MAX_WIDTHS, useWindowDeviceClass } from "@/theme/deviceClass";
import { useReduceMotion } from "@/theme/reduceMotion";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { easeIn, easeOut, timing, useAnimatedValue } from "@/ui/motion";
import { usePresence } from "@/ui/usePresence";
import { SheetLayer } from "./SheetLayer";

export interface ActionSheetItem {
  key: string;
  label: string;
  icon?: ReactNode;
  danger?: boolean;
  disabled?: boolean;
  /** Looks disabled but still reports its press, so that the owner can say why it is not available now. */
  inactive?: boolean;
  accessibilityLabel?: string;
  /** Announced as disabled although it takes presses. */
  accessibilityDisabled?: boolean;
}

interface BottomActionSheetProps {
  visible: boolean;
  title?: string;
  items: ActionSheetItem[];
  cancelLabel?: string;
  /** The owner closes the sheet; what must not overlap it waits for `onClosed`. */
  onSelect: (key: string) => void;
  onClose: () => void;
  onClosed?: () => void;
}

const FIRST_RISE = 320;

/** A short menu of what can be done with one thing. */
export function BottomActionSheet({
  visible,
  title,
  items,
  cancelLabel = "Cancel",
  onSelect,
  onClose,
  onClosed,
}: BottomActionSheetProps) {
  const styles = useThemedStyles(createStyles);
  const reduceMotion = useReduceMotion();
  const insets = useSafeAreaInsets();
  const { isPhone, width, height } = useWindowDeviceClass();

  const slide = useAnimatedValue(FIRST_RISE);
  const opacity = useAnimatedValue(0);
  const dim = useAnimatedValue(0);
  const sheetHeight = useRef(FIRST_RISE);
  const isPresent = usePresence(
    visible,
    (opening) => {
      const to = (value: Animated.Value, toValue: number, duration: number, easing?: (t: number) => number) =>
        timing(value, { toValue, duration: reduceMotion ? 0 : duration, easing });
      return Animated.parallel(
        opening
          ? [
              to(slide, 0, 220, easeOut),
              to(opacity, 1, 180, Easing.out(Easing.quad)),
              to(dim, 1, 180, Easing.out(Easing.quad)),
            ]
          : [to(slide, sheetHeight.current, 180, easeIn), to(opacity, 0, 140), to(dim, 0, 140)],
      );
    },
    onClosed,
    reduceMotion,
  );
  if (!isPresent) return null;

  const sideMargin = isPhone ? 0 : Math.max(0, (width - LAYOUT_MAX_WIDTHS.generic) / 2);

  return (
    <SheetLayer
      underStatusBar
      label={title}
      dim={dim}
      dimColor="rgba(0,0,0,0.32)"
      onClose={onClose}
      isLeaving={!visible}
    >
      <Animated.View
        onLayout={({ nativeEvent }) => {
          sheetHeight.current = nativeEvent.layout.height;
        }}
        style={[
          styles.sheet,
          {
            marginHorizontal: sideMargin,
            maxHeight: height * 0.8 - insets.bottom,
            paddingBottom: Math.max(insets.bottom, spacing.xl),
            opacity,
            transform: [{ translateY: slide }],
          },
        ]}
      >
        {title ? (
          <Text size="sm" weight="semibold" color="textSecondary" numberOfLines={2} style={styles.title}>
            {title}
          </Text>
        ) : null}
        <ScrollView
          showsVerticalScrollIndicator={false}
          style={styles.list}
          contentContainerStyle={styles.items}
        >
          {items.map((item) => (
            <ActionRow key={item.key} item={item} onPress={() => onSelect(item.key)} />
          ))}
        </ScrollView>
        <AnalyticsPressable
          accessibilityRole="button"
          onPress={onClose}
          style={dimsWhenPressed(styles.cancel, 0.6)}
        >
          <ControlText style={styles.cancelText}>{cancelLabel}</ControlText>
        </AnalyticsPressable>
      </Animated.View>
    </SheetLayer>
  );
}

function ActionRow({ item, onPress }: { item: ActionSheetItem; onPress: () => void }) {
  const styles = useThemedStyles(createStyles);
  return (
    <AnalyticsPressable
      disabled={item.disabled}
      onPress={onPress}
      accessibilityRole="button"
      accessibilityLabel={item.accessibilityLabel ?? item.label}
      accessibilityState={{ disabled: item.disabled || item.accessibilityDisabled }}
      style={({ pressed }) => [
        styles.item,
        (item.disabled || item.inactive) && styles.dimmed,
        pressed && !item.disabled && styles.pressed,
      ]}
    >
      {item.icon ? <View style={styles.icon}>{item.icon}</View> : null}
      <ControlText style={[styles.label, item.danger && styles.danger]}>{item.label}</ControlText>
    </AnalyticsPressable>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    sheet: {
      paddingTop: spacing.sm,
      paddingHorizontal: spacing.md,
      borderTopLeftRadius: radius.xl,
      borderTopRightRadius: radius.xl,
      backgroundColor: colors.surface,
    },
    title: { paddingVertical: spacing.sm, textAlign: "center" },
    list: { flexGrow: 0 },
    items: { gap: 1 },
    item: {
      flexDirection: "row",
      alignItems: "center",
      gap: spacing.sm,
      paddingVertical: spacing.md,
      paddingHorizontal: spacing.sm,
    },
    icon: { width: 24, alignItems: "center" },
    label: {
      flexShrink: 1,
      fontSize: typography.fontSize.md,
      fontWeight: typography.fontWeight.medium,
      color: colors.textPrimary,
    },
    danger: { color: colors.dangerText },
    dimmed: { opacity: 0.4 },
    pressed: { opacity: 0.6 },
    cancel: {
      alignItems: "center",
      marginTop: spacing.sm,
      paddingVertical: spacing.md,
      borderRadius: radius.md,
      backgroundColor: colors.gray100,
    },
    cancelText: {
      fontSize: typography.fontSize.md,
      fontWeight: typography.fontWeight.bold,
      color: colors.textPrimary,
    },
  });
