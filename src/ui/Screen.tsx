import { HeaderShownContext } from "@react-navigation/elements";
import { type ReactNode, type Ref, use } from "react";
import { ScrollView, type ScrollViewProps, type StyleProp, View, type ViewStyle } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import type { ThemeColors } from "@/theme/colors";
import { useBottomBarGuard } from "@/theme/deviceClass";
import { useTheme } from "@/theme/ThemeProvider";
import { KeyboardAvoider } from "./KeyboardAvoider";
import { PageContainer } from "./PageContainer";
import { useKeyboardHeight } from "./useKeyboardHeight";

interface ScrollOptions extends Omit<ScrollViewProps, "style" | "contentContainerStyle"> {
  ref?: Ref<ScrollView>;
}

interface ScreenProps {
  children?: ReactNode;
  /** The content scrolls when it is taller than the screen; what the scroll view is to do besides may come along. */
  scroll?: boolean | ScrollOptions;
  /** Keeps the content in a column with the screen's side padding; a number also sets its greatest width. */
  column?: boolean | number;
  /** Stays below the content, above the keyboard: the button that ends a form. */
  footer?: ReactNode;
  /** Drawn over the content and never scrolled: a floating button, a bar that stays. */
  overlay?: ReactNode;
  background?: keyof ThemeColors;
  /** Edges that need no room: a hero fills the one under the status bar, a tab's bar keeps the bottom clear. */
  bleed?: readonly ("top" | "bottom")[];
  style?: StyleProp<ViewStyle>;
  contentStyle?: StyleProp<ViewStyle>;
}

/** The frame of every screen: background, safe area, keyboard and scrolling. */
export function Screen({
  children,
  scroll = false,
  column = false,
  footer,
  overlay,
  background = "background",
  bleed = [],
  style,
  contentStyle,
}: ScreenProps) {
  const { colors } = useTheme();
  const insets = useSafeAreaInsets();
  const hasHeader = use(HeaderShownContext);
  const barGuard = useBottomBarGuard();
  const keyboardIsUp = useKeyboardHeight() > 0;

  const top = hasHeader || bleed.includes("top") ? 0 : insets.top;
  const bottom = keyboardIsUp ? 0 : bleed.includes("bottom") ? barGuard : insets.bottom;
  const below = { paddingBottom: footer ? 0 : bottom };
  const fill = scroll ? styles.growing : styles.filling;

  const content = column ? (
    <PageContainer inset maxWidth={column === true ? undefined : column} style={[fill, contentStyle]}>
      {children}
    </PageContainer>
  ) : (
    <View style={[fill, contentStyle]}>{children}</View>
  );

  return (
    <View style={[styles.filling, { backgroundColor: colors[background], paddingTop: top }, style]}>
      <KeyboardAvoider style={styles.filling}>
        {scroll ? (
          <ScrollView
            keyboardShouldPersistTaps="handled"
            {...(scroll === true ? undefined : scroll)}
            style={styles.filling}
            contentContainerStyle={[styles.growing, below]}
          >
            {content}
          </ScrollView>
        ) : (
          <View style={[styles.filling, below]}>{content}</View>
        )}
        {footer ? <View style={{ paddingBottom: bottom }}>{footer}</View> : null}
      </KeyboardAvoider>
      {overlay}
    </View>
  );
}

const styles = { filling: { flex: 1 }, growing: { flexGrow: 1 } } as const;
