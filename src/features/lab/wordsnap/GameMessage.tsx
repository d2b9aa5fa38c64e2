/*
 * Gives the pages that stand in for the game: a general message, a failure and a wait. GameFailure
 * fills GameMessage with a dazed mascot and a text made from the failure, and leaves the buttons
 * to its caller. GameLoading has its own layout, with a spinner over one line of text.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { failureMessage } from "@/data/failureMessage";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { LAYOUT_MAX_WIDTHS } from "@/theme/deviceClass";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { OceanSpinner } from "@/ui/drawings/OceanSpinner";
import { OrvoMascot } from "@/ui/drawings/OrvoMascot";

interface GameMessageProps {
  picture: ReactNode;
  /**
   * Already translated, like the description: GameMessage looks up no keys itself.
   */
  title: string;
  description: string;
  /** It tells of a failure: screen readers say it at once. */
  isAlert?: boolean;
  /** Buttons, one below the other. */
  children?: ReactNode;
}

/** Stands in the place of the game when there is none. */
export function GameMessage({ picture, title, description, isAlert, children }: GameMessageProps) {
  // Without isAlert no role is set. The box for the buttons is there even without children, so its
  // top margin still counts in the centring.
  return (
    <View accessibilityRole={isAlert ? "alert" : undefined} style={styles.page}>
      {picture}
      <Text size="lg" weight="bold" align="center" accessibilityRole="header">
        {title}
      </Text>
      <Text color="textSecondary" align="center" lineFactor={1.5} style={styles.description}>
        {description}
      </Text>
      <View style={styles.buttons}>{children}</View>
    </View>
  );
}

interface GameFailureProps {
  /**
   * Unknown, as a caught value can be anything. failureMessage makes the description from it and
   * is given the general load error text as well.
   */
  failure: unknown;
  /** What the learner can do about it. */
  children: ReactNode;
}

export function GameFailure({ failure, children }: GameFailureProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  return (
    <GameMessage
      isAlert
      picture={<OrvoMascot size={56} mood="dazed" color={colors.textTertiary} />}
      title={t("wordsnap_load_error_title")}
      description={failureMessage(failure, t("wordsnap_load_error_desc"))}
    >
      {children}
    </GameMessage>
  );
}

export function GameLoading({ text }: { text: string }) {
  // Spinner and text form one element for screen readers, which is announced by the text as its
  // label.
  return (
    <View accessible accessibilityRole="progressbar" accessibilityLabel={text} style={styles.loading}>
      <OceanSpinner />
      <Text size="sm" color="textSecondary">
        {text}
      </Text>
    </View>
  );
}

/**
 * Both pages use flex: 1 and need a parent with a height to centre in. Padding in percent goes by
 * the parent's width: at 400 wide it is 80, which lifts the spinner and its text by 40.
 */
const styles = StyleSheet.create({
  page: { flex: 1, alignItems: "center", justifyContent: "center", gap: spacing.sm, padding: spacing.lg },
  description: { maxWidth: 320 },
  buttons: {
    width: "100%",
    maxWidth: LAYOUT_MAX_WIDTHS.sheetConfirm,
    gap: spacing.sm,
    marginTop: spacing.md,
  },
  // A little above the middle, where the eye looks for it.
  loading: { flex: 1, alignItems: "center", justifyContent: "center", gap: spacing.md, paddingBottom: "20%" },
});
