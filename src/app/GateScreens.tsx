/*
 * Draws the full-page states that can stand in place of the app's content: a logo while loading,
 * and two notices with a button to try again. Both notices share one layout and differ only in the
 * spinner that one of them passes in. Texts and the retry action come from the caller, so nothing
 * here decides when a page is shown or what a retry does.
 */
import { type ReactNode, useEffect } from "react";
import { StyleSheet, View } from "react-native";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { spacing, typography } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { LogoMark } from "@/ui/drawings/LogoMark";
import { Wordmark } from "@/ui/drawings/Wordmark";
import { countAsOnItsWay } from "@/ui/settled";

/**
 * The outer view is a single element for screen readers, announced as progress under one label, so
 * the two drawings are not read out separately.
 */
export function AuthLoadingScreen() {
  // Passed directly as the effect: it runs once on mounting, and whatever it returns serves as the
  // cleanup on leaving.
  useEffect(countAsOnItsWay, []);
  const styles = useThemedStyles(createStyles);
  return (
    <View style={styles.gate} accessible accessibilityRole="progressbar" accessibilityLabel="Selvano">
      <LogoMark size={96} />
      <Wordmark width={160} height={30} />
    </View>
  );
}

interface NoticeProps {
  title: string;
  message: string;
  retryText: string;
  onRetry: () => void;
}

export const OnboardingStateErrorScreen = (props: NoticeProps) => <Notice {...props} />;

export const WaitingForNetworkScreen = (props: NoticeProps) => (
  <Notice {...props}>
    <Spinner size="small" color="textSecondary" />
  </Notice>
);

/**
 * Children stand above the title; without them nothing is drawn there and the gap does not appear
 * either.
 */
function Notice({ title, message, retryText, onRetry, children }: NoticeProps & { children?: ReactNode }) {
  const styles = useThemedStyles(createStyles);
  return (
    <View style={styles.gate}>
      {children}
      <Text style={styles.title} accessibilityRole="header">
        {title}
      </Text>
      <Text style={styles.message}>{message}</Text>
      <AppButton title={retryText} onPress={onRetry} style={styles.retry} containerStyle={styles.pill} />
    </View>
  );
}

/**
 * Kept outside the components so that the same function is handed to the hook on every drawing.
 * The colours come in as an argument, which lets the styles follow the theme. A radius of 999 is
 * more than half the button's height and so gives fully round ends.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    gate: {
      flex: 1,
      alignItems: "center",
      justifyContent: "center",
      gap: spacing.md,
      padding: spacing.xl,
      backgroundColor: colors.background,
    },
    title: {
      fontSize: typography.fontSize.xl,
      fontWeight: typography.fontWeight.bold,
      color: colors.textPrimary,
      textAlign: "center",
    },
    message: {
      maxWidth: 420,
      fontSize: typography.fontSize.md,
      color: colors.textSecondary,
      textAlign: "center",
    },
    retry: { marginTop: spacing.sm, minWidth: 160 },
    pill: { borderRadius: 999 },
  });
