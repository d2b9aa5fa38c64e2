import { HeaderShownContext } from "@react-navigation/elements";
import { type ReactNode, use } from "react";
import { KeyboardAvoidingView, ScrollView, type StyleProp, View, type ViewStyle } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import type { ThemeColors } from "@/theme/colors";
import { useTheme } from "@/theme/ThemeProvider";
import { PageContainer } from "./PageContainer";

interface ScreenProps {
  children?: ReactNode;
  /** The content scrolls when it is taller than the screen. */
  scroll?: boolean;
  /** Keeps the content in a column with the screen's side padding; a number also sets its greatest width. */
  column?: boolean | number;
  /** Stays below the content, above the keyboard: the button that ends a form. */
  footer?: ReactNode;
  /** Drawn over the content and never scrolled: the screen's toasts, a floating button. */
  overlay?: ReactNode;
  background?: keyof ThemeColors;
  /** Edges whose safe area the screen's own content fills: a hero under the status bar, a tab above its bar. */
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
  const top = hasHeader || bleed.includes("top") ? 0 : insets.top;
  const bottom = bleed.includes("bottom") ? 0 : insets.bottom;

  const content = column ? (
    <PageContainer
      inset
      maxWidth={column === true ? undefined : column}
      style={scroll ? contentStyle : [{ flex: 1 }, contentStyle]}
    >
      {children}
    </PageContainer>
  ) : (
    children
  );

  return (
    <View style={[{ flex: 1, backgroundColor: colors[background], paddingTop: top }, style]}>
      <KeyboardAvoidingView behavior="padding" style={{ flex: 1 }}>
        {scroll ? (
          <ScrollView
            style={{ flex: 1 }}
            contentContainerStyle={[
              { flexGrow: 1, paddingBottom: footer ? 0 : bottom },
              !column && contentStyle,
            ]}
            keyboardShouldPersistTaps="handled"
          >
            {content}
          </ScrollView>
        ) : (
          <View style={[{ flex: 1, paddingBottom: footer ? 0 : bottom }, !column && contentStyle]}>
            {content}
          </View>
        )}
        {footer ? <View style={{ paddingBottom: bottom }}>{footer}</View> : null}
      </KeyboardAvoidingView>
      {overlay}
    </View>
  );
}
