/*
 * Lists the points of a lesson, each with a mark for whether it is done. The rows are returned
 * without a view around them, so they are laid out by whatever contains LessonPoints.
 */
import Circle from "lucide-react-native/icons/circle";
import CircleCheck from "lucide-react-native/icons/circle-check";
import { StyleSheet, View } from "react-native";
import type { LessonPoint } from "@/features/tutors/planTypes";
import { useTheme } from "@/theme/ThemeProvider";
import { Text } from "@/ui/controls/Text";

/** What the learner takes along from a lesson. */
export function LessonPoints({ points }: { points?: LessonPoint[] }) {
  const { colors } = useTheme();
  // Without points the result is undefined, and nothing is drawn. The id serves as the key, so it
  // has to be unique within a lesson.
  return points?.map(({ id, content, status }) => {
    // Any other status counts as still open and gets the empty circle.
    const isDone = status === "done";
    return (
      <View key={id} style={styles.point}>
        {isDone ? (
          <CircleCheck size={20} color={colors.surface} fill={colors.success} />
        ) : (
          <Circle size={20} strokeWidth={1.6} color={colors.gray300} />
        )}
        <Text
          size="sm"
          numberOfLines={2}
          lineFactor={1.35}
          color={isDone ? "textSecondary" : "textPrimary"}
          style={[styles.text, isDone && styles.done]}
        >
          {content}
        </Text>
      </View>
    );
  });
}

const styles = StyleSheet.create({
  point: { flexDirection: "row", alignItems: "center", gap: 10, paddingVertical: 7 },
  text: { flex: 1 },
  done: { textDecorationLine: "line-through" },
});
