/*
 * Lays out one timed part of a test: a head with title, clock and progress, the tasks in a scroll
 * view, and a footer if there is one. With a reading on a large tablet, the reading and the tasks
 * stand side by side and scroll apart from each other; otherwise one scroll view holds the reading
 * and then the tasks. In both layouts the head is outside the scroll views, and `scroll` goes to
 * the view that holds the tasks, so a caller's ref works the same in either.
 */
import type { ReactNode, Ref } from "react";
import { ScrollView, type ScrollViewProps, StyleSheet, View } from "react-native";
import { formatClock } from "@/i18n/dates";
import { useDeviceClass } from "@/theme/deviceClass";
import { spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { PageContainer } from "@/ui/PageContainer";
import { Screen } from "@/ui/Screen";

interface PartScreenProps {
  title: string;
  /** Of the part's time, in seconds. */
  left?: number;
  /**
   * Text that is ready to show. When it is absent or empty, nothing stands in its place.
   */
  progress?: string;
  /** What the tasks are about: beside them where there is room, else above. */
  reading?: ReactNode;
  /** For whoever scrolls the tasks. */
  scroll?: Pick<ScrollViewProps, "onScroll" | "scrollEventThrottle" | "onLayout"> & { ref: Ref<ScrollView> };
  footer?: ReactNode;
  children: ReactNode;
}

/**
 * In seconds, and inclusive: at 11 the clock still has its plain colour, at 10 it takes the danger
 * colour.
 */
const HURRY = 10;
const TWO_COLUMNS = 1040;

/** A part of the reading test. The time that is left stays in sight however far one scrolls. */
export function PartScreen({ reading, scroll, footer, children, ...head }: PartScreenProps) {
  const { isLargeTablet } = useDeviceClass();
  // With "handled", a tap on a button or field counts while the keyboard is open, instead of only
  // closing the keyboard.
  const look = { keyboardShouldPersistTaps: "handled", style: styles.filling } as const;
  // Without a reading, even a large tablet gets the single column, as there would be nothing to
  // put beside the tasks.
  if (reading && isLargeTablet) {
    return (
      <Screen column={TWO_COLUMNS} footer={footer}>
        <PartHead {...head} />
        <View style={styles.columns}>
          <ScrollView {...look} contentContainerStyle={styles.page}>
            {reading}
          </ScrollView>
          <ScrollView {...look} {...scroll} contentContainerStyle={styles.page}>
            {children}
          </ScrollView>
        </View>
      </Screen>
    );
  }
  return (
    <Screen footer={footer}>
      <PageContainer inset>
        <PartHead {...head} />
      </PageContainer>
      <ScrollView {...look} {...scroll}>
        <PageContainer inset style={styles.page}>
          {reading}
          {children}
        </PageContainer>
      </ScrollView>
    </Screen>
  );
}

/**
 * `left` is compared with undefined rather than tested for truth, so a clock at 0 still shows;
 * only undefined takes it away.
 */
function PartHead({ title, left, progress }: Pick<PartScreenProps, "title" | "left" | "progress">) {
  return (
    <View style={styles.head}>
      <Text
        size="sm"
        weight="semibold"
        color="textSecondary"
        accessibilityRole="header"
        style={styles.filling}
      >
        {title}
      </Text>
      {left === undefined ? null : (
        <Text
          accessibilityRole="timer"
          weight="bold"
          color={left <= HURRY ? "dangerText" : "textPrimary"}
          style={styles.digits}
        >
          {formatClock(left)}
        </Text>
      )}
      {progress ? (
        <Text size="sm" color="textSecondary" style={styles.digits}>
          {progress}
        </Text>
      ) : null}
    </View>
  );
}

/**
 * Tabular digits are all equally wide, so the clock does not shift as its seconds change.
 */
const styles = StyleSheet.create({
  head: { minHeight: 48, flexDirection: "row", alignItems: "center", gap: spacing.md },
  digits: { fontVariant: ["tabular-nums"] },
  filling: { flex: 1 },
  columns: { flex: 1, flexDirection: "row", gap: spacing.md },
  page: { gap: spacing.md, paddingBottom: spacing.md },
});
