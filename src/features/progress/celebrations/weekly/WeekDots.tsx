/*
 * Shows the week from Monday to Sunday as seven grey dots and lays a coloured one over each of the
 * first `days`. The grey dot stays beneath, so the row keeps its layout while the colours pop in.
 */
import { StyleSheet, View } from "react-native";
import { PopIn } from "@/features/progress/celebrations/PopIn";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { MONDAY_FIRST } from "@/i18n/weekdays";
import { useTheme } from "@/theme/ThemeProvider";
import { Text } from "@/ui/controls/Text";

/**
 * When a dot lights up: 420 ms for Monday, 530 for Tuesday, 1080 for Sunday. It is exported so
 * that the card's day counter can go up in step with the dots.
 */
export const dotDelay = (index: number) => 420 + 110 * index;

interface WeekDotsProps {
  /** so many are lit, from Monday on */
  days: number;
  isFull: boolean;
  animate: boolean;
}

/**
 * With `days` at 3 the indexes 0 to 2 are lit, and at 0 none. `isFull` only changes the colours.
 * The upper label is hidden from screen readers, as the one beneath already names the day.
 */
export function WeekDots({ days, isFull, animate }: WeekDotsProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  return (
    <View style={styles.week}>
      {MONDAY_FIRST.map((weekday, index) => (
        <View key={weekday} style={[styles.dot, { backgroundColor: colors.controlFill }]}>
          <Text color="textTertiary" style={styles.label}>
            {t(weekday)}
          </Text>
          {index < days && (
            <PopIn
              animate={animate}
              delay={dotDelay(index)}
              duration={380}
              from={0.3}
              peak={1.35}
              style={[styles.dot, styles.lit, { backgroundColor: isFull ? colors.warning : colors.accent }]}
            >
              <Text aria-hidden color={isFull ? "surface" : "onAccent"} style={styles.label}>
                {t(weekday)}
              </Text>
            </PopIn>
          )}
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  week: { flexDirection: "row", justifyContent: "space-between" },
  dot: { width: 29, height: 29, borderRadius: 14.5, alignItems: "center", justifyContent: "center" },
  lit: { position: "absolute", top: 0, left: 0 },
  label: { fontSize: 10, fontWeight: "600" },
});
