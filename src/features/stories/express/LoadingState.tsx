/*
 * Shows that something is under way in one of three sizes: a bare spinner for a button, a spinner
 * with a message in a line, or a centred page that can also show progress. The mode is settled by
 * early returns, and what is left at the end is the full page.
 */
import { StyleSheet, View } from "react-native";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";

interface LoadingStateProps {
  /** "button": within a filled button, in place of its label */
  mode?: "fullscreen" | "inline" | "button";
  /**
   * Left out when empty, and not shown in "button" mode.
   */
  message?: string;
  /** In per cent; full screen only. */
  progress?: number;
}

export function LoadingState({ mode = "fullscreen", message, progress }: LoadingStateProps) {
  const styles = useThemedStyles(createStyles);
  if (mode === "button") return <Spinner color="textInverse" />;
  if (mode === "inline") {
    return (
      <View style={styles.line}>
        <Spinner />
        {message ? (
          <Text size="sm" color="textSecondary">
            {message}
          </Text>
        ) : null}
      </View>
    );
  }
  // Keeps the bar within its track: 130 becomes 100 and -5 becomes 0. Fractions stay, so 33.5
  // reads "33.5%". A missing value counts as 0 here but draws no bar, whereas a given 0 draws an
  // empty one.
  const share = Math.min(100, Math.max(0, progress ?? 0));
  return (
    <View style={styles.page}>
      <Spinner size="large" />
      {typeof progress === "number" ? (
        <>
          <View style={styles.track}>
            <View style={[styles.bar, { width: `${share}%` }]} />
          </View>
          <Text size="sm" color="textSecondary">{`${share}%`}</Text>
        </>
      ) : null}
      {message ? <Text color="textSecondary">{message}</Text> : null}
    </View>
  );
}

/**
 * `page` fills its parent, which therefore needs a height of its own. The track is 200 wide, so 25
 * per cent gives a bar of 50, and its hidden overflow rounds the bar's ends.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    line: { flexDirection: "row", alignItems: "center", justifyContent: "center", gap: spacing.sm },
    page: { flex: 1, alignItems: "center", justifyContent: "center", gap: spacing.md },
    track: {
      width: 200,
      height: 6,
      overflow: "hidden",
      borderRadius: radius.full,
      backgroundColor: colors.controlFill,
    },
    bar: { height: "100%", backgroundColor: colors.accent },
  });
