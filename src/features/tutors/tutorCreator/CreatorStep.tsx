/*
 * Frames one step of the tutor creator: scrolling content, an optional notice, and a back and a
 * next button. The footer is built once and then put in one of two places. On phones it stands
 * below the scroll area, on tablets it scrolls at the end of the content. The keyboard's height is
 * added as padding around whichever part holds the footer, so the buttons can be reached while
 * someone types.
 */
import type { ReactNode } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import type { ThemeColors } from "@/theme/colors";
import { useWindowDeviceClass } from "@/theme/deviceClass";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { PRIMARY_BAR, PRIMARY_BAR_DISABLED_SHADOW, PRIMARY_BAR_TEXT, spacing } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { PressableScale } from "@/ui/controls/PressableScale";
import { useKeyboardHeight } from "@/ui/useKeyboardHeight";

interface StepAction {
  /**
   * Both the visible text and the name that screen readers give the button.
   */
  label: string;
  /**
   * Read for the next button: it blocks the press, is announced, and fades the button.
   */
  disabled?: boolean;
  onPress: () => void;
}

interface CreatorStepProps {
  back: StepAction;
  next: StepAction;
  /** Stays in sight above the buttons. */
  notice?: ReactNode;
  children: ReactNode;
}

/** Fills a phone's page, with the buttons always in reach; on tablets it is as tall as what it shows. */
export function CreatorStep({ back, next, notice, children }: CreatorStepProps) {
  const { isTabletUp } = useWindowDeviceClass();
  const styles = useThemedStyles(createStyles);
  // One hook call serves both layouts; only the place where the padding is applied differs.
  const aboveKeyboard = { paddingBottom: useKeyboardHeight() };
  // Used for the outer view and the scroll view alike. If only one of them filled or shrank, the
  // scroll area would not follow the room that its parent has.
  const frame = isTabletUp ? styles.hugging : styles.filling;

  const footer = (
    <View style={[styles.footer, isTabletUp ? styles.inContent : styles.fixed]}>
      {notice}
      <View style={styles.buttons}>
        <PressableScale
          accessibilityRole="button"
          accessibilityLabel={back.label}
          scaleTo={0.96}
          onPress={back.onPress}
          containerStyle={styles.back}
        >
          <ControlText style={styles.backText}>{back.label}</ControlText>
        </PressableScale>
        <PressableScale
          accessibilityRole="button"
          accessibilityLabel={next.label}
          accessibilityState={{ disabled: next.disabled }}
          disabled={next.disabled}
          scaleTo={0.97}
          onPress={next.onPress}
          style={[styles.nextPlace, next.disabled && styles.faint]}
          containerStyle={[styles.next, next.disabled && PRIMARY_BAR_DISABLED_SHADOW]}
        >
          <ControlText style={styles.nextText}>{next.label}</ControlText>
        </PressableScale>
      </View>
    </View>
  );

  // With taps handled by the children, a press on a face or a button counts while the keyboard is
  // open, instead of only closing it. On phones the padding shrinks the scroll area and lifts the
  // footer above the keyboard; on tablets it lengthens the scrolled content.
  return (
    <View style={[frame, !isTabletUp && aboveKeyboard]}>
      <ScrollView keyboardShouldPersistTaps="handled" style={frame}>
        <View style={styles.content}>{children}</View>
        {isTabletUp ? <View style={aboveKeyboard}>{footer}</View> : null}
      </ScrollView>
      {isTabletUp ? null : footer}
    </View>
  );
}

const createStyles = (colors: ThemeColors) => {
  // Takes the shadow out of the shared bar style, so the back button has the same shape but lies
  // flat. The next button spreads the whole style and keeps its shadow.
  const { shadowColor, shadowOpacity, shadowRadius, shadowOffset, elevation, ...flatBar } = PRIMARY_BAR;
  return StyleSheet.create({
    filling: { flex: 1 },
    hugging: { flexGrow: 0, flexShrink: 1 },
    content: { gap: 20, padding: spacing.md },
    footer: { gap: 12, paddingHorizontal: spacing.md },
    fixed: {
      paddingTop: 12,
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: colors.border,
    },
    inContent: { paddingTop: spacing.xs, paddingBottom: spacing.md },
    buttons: { flexDirection: "row", gap: 10 },
    back: {
      ...flatBar,
      minWidth: 112,
      paddingHorizontal: 20,
      borderWidth: 1,
      borderColor: colors.border,
      backgroundColor: colors.surface,
    },
    backText: { fontSize: 15, fontWeight: "600", color: colors.textPrimary },
    nextPlace: { flex: 1 },
    next: { ...PRIMARY_BAR, paddingHorizontal: spacing.md, backgroundColor: colors.accent },
    nextText: { ...PRIMARY_BAR_TEXT, textAlign: "center", color: colors.onAccent },
    faint: { opacity: 0.4 },
  });
};
