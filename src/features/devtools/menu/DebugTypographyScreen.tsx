/*
 * Lays out sample texts so that clipped or badly centred letters can be seen, by eye or through
 * the testIDs. Four font sizes times seven labels give 28 rows, each an icon beside a ControlText,
 * followed by four buttons: large text, loading, disabled and two lines. There is no state; the
 * page redraws when the theme or the window's font scale changes.
 */
import Mic from "lucide-react-native/icons/mic";
import { StyleSheet, View } from "react-native";
import { useWindowSize } from "@/platform/windowSize";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing, typography } from "@/theme/tokens";
import { MIN_TOUCH_SIZE } from "@/theme/touch";
import { AppButton } from "@/ui/controls/AppButton";
import { ControlText } from "@/ui/controls/ControlText";
import { Text } from "@/ui/controls/Text";
import { Screen } from "@/ui/Screen";

const { xs, sm, md, lg, xl } = typography.fontSize;
/**
 * xl is kept out of the grid and used by the first button alone. The sizes also serve as React
 * keys and as part of the testIDs, so no two of them may be equal.
 */
const SIZES = [xs, sm, md, lg];
/**
 * The weights take turns by the label's place: 0, 2, 4 and 6 are bold, 1, 3 and 5 extrabold.
 * Putting a label elsewhere in LABELS can change its weight, and changes its testID as well.
 */
const { bold, extrabold } = typography.fontWeight;

/** Letters that reach above or below the line, and lines that run the other way, are the ones that get cut. */
const LABELS = [
  "今日任务",
  "开始认识",
  "单词 / 阅读",
  "打开今日学习计划",
  "Happy typography",
  "เรียนรู้",
  "تعلم اللغة",
];

/** What every control's text has to look right in, on one page. */
export function DebugTypographyScreen() {
  const { colors } = useTheme();
  // Rounded to two places for display: 1.2999999 becomes 129.99999, then 130, then 1.3.
  const { fontScale } = useWindowSize();

  return (
    <Screen scroll column contentStyle={styles.page}>
      {/* Android's 1.3 has many more digits. */}
      <Text color="textSecondary">Android / iOS · fontScale {Math.round(fontScale * 100) / 100}</Text>
      {SIZES.map((fontSize) => (
        <View key={fontSize} style={styles.group}>
          <Text size="sm" color="textSecondary">
            {fontSize} / 700 + 800
          </Text>
          {LABELS.map((label, index) => (
            <View key={label} style={[styles.line, { backgroundColor: colors.surface }]}>
              <Mic size={16} color={colors.accent} />
              <ControlText
                testID={`control-${fontSize}-${index}`}
                style={{
                  flexShrink: 1,
                  fontSize,
                  fontWeight: index % 2 === 0 ? bold : extrabold,
                  color: colors.textPrimary,
                }}
              >
                {label}
              </ControlText>
            </View>
          ))}
        </View>
      ))}
      <AppButton testID="control-app-button" title="开始学习" textStyle={{ fontSize: xl }} />
      <AppButton testID="control-loading-button" title="正在准备学习内容" loading />
      <AppButton testID="control-disabled-button" title="暂时不能使用" disabled />
      <AppButton
        testID="control-multiline-button"
        title={"两行按钮\n开始认识"}
        textStyle={{ fontSize: md, textAlign: "center" }}
      />
    </Screen>
  );
}

/**
 * The rows have a least height and no fixed one, so they can grow with a large font scale; a fixed
 * height would cut the very letters that are to be judged.
 */
const styles = StyleSheet.create({
  page: { gap: spacing.md, paddingTop: spacing.md, paddingBottom: spacing.xxl },
  group: { gap: spacing.sm },
  line: {
    minHeight: MIN_TOUCH_SIZE,
    flexDirection: "row",
    alignItems: "center",
    gap: spacing.sm,
    padding: spacing.sm,
  },
});
