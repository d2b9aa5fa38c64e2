/*
 * Shows the button that ends a reading, or the day it was read once readAt is set, and floats it
 * over the text in CompletionBar. The bar fades and slides by an animated value, while a plain
 * boolean made from the same two conditions decides at once whether it can be touched.
 */
import Check from "lucide-react-native/icons/check";
import { Animated, StyleSheet, View, type ViewStyle } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { formatDay } from "@/i18n/dates";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, shadows, spacing } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { Text } from "@/ui/controls/Text";
import { Covered } from "@/ui/sheets/Covered";
import { useFactor } from "./useFactor";

interface CompleteReadingProps {
  /** When the article was finished before. */
  readAt: string | null | undefined;
  onComplete: () => void;
}

/** Ends the reading, or tells that the text was read already. */
export function CompleteReadingButton({ readAt, onComplete }: CompleteReadingProps) {
  const { t, locale } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  // Null, undefined and an empty string all lead to the button.
  if (!readAt) {
    return (
      <AppButton
        title={t("home_complete_reading")}
        leftIcon={<Check size={20} strokeWidth={2.5} color={colors.textInverse} />}
        hapticFeedback="success"
        onPress={onComplete}
        containerStyle={styles.pill}
      />
    );
  }
  // An empty label or day is filtered out before joining, so no dot is left standing alone.
  return (
    <View style={[styles.pill, styles.read]}>
      <Check size={18} color={colors.accentDark} />
      <Text size="sm" weight="semibold" color="accentDark">
        {[t("reading_read_at_label"), formatDay(readAt, locale)].filter(Boolean).join(" · ")}
      </Text>
    </View>
  );
}

interface CompletionBarProps extends CompleteReadingProps {
  isNearEnd: boolean;
  isListening: boolean;
}

/** On phones the button waits over the end of the text, unless the reader listens. */
export function CompletionBar({ isNearEnd, isListening, ...button }: CompletionBarProps) {
  const styles = useThemedStyles(createStyles);
  const { bottom } = useSafeAreaInsets();
  // The product is 1 only when both factors are; either one at 0 hides the bar.
  const shown = Animated.multiply(useFactor(isNearEnd, [260, 200]), useFactor(!isListening, [220, 160]));
  // The bar rises as it appears: at 0 it stands 24 lower, at 0.5 still 12, at 1 in its place.
  const translateY = shown.interpolate({ inputRange: [0, 1], outputRange: [24, 0] });
  // Turns without waiting for the animation, so a bar that is fading out takes no more touches.
  const isThere = isNearEnd && !isListening;
  return (
    <Animated.View
      style={[
        isThere ? styles.bar : styles.hiddenBar,
        { bottom: bottom + spacing.md, opacity: shown, transform: [{ translateY }] },
      ]}
    >
      <Covered when={!isThere}>
        <CompleteReadingButton {...button} />
      </Covered>
    </Animated.View>
  );
}

/**
 * Both styles share this position and differ only in touch: box-none lets touches beside the
 * button through to the text, none lets all of them through.
 */
const bar: ViewStyle = { position: "absolute", left: 0, right: 0, alignItems: "center" };

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    bar: { ...bar, pointerEvents: "box-none" },
    hiddenBar: { ...bar, pointerEvents: "none" },
    pill: { minHeight: 50, paddingHorizontal: spacing.lg, borderRadius: radius.full, ...shadows.md },
    read: {
      flexDirection: "row",
      alignItems: "center",
      justifyContent: "center",
      gap: spacing.sm,
      backgroundColor: colors.accentSubtle,
    },
  });
