import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { Text } from "@/ui/controls/Text";
import { SCREEN_TEXT } from "./screenText";

interface PageMarkersProps {
  hasPlan: boolean;
  slideKeys: readonly string[];
  page: number;
  dotSize: number;
  accent: string;
  onPage: (page: number) => void;
}

/** Which page of the board is in front, and the way to the others. */
export function PageMarkers({ hasPlan, slideKeys, page, dotSize, accent, onPage }: PageMarkersProps) {
  const { t } = useMobileCoreI18n();
  const first = hasPlan ? 1 : 0;
  const marker = (target: number, label: string) => ({
    accessibilityRole: "button" as const,
    accessibilityLabel: label,
    accessibilityState: { selected: target === page },
    hitSlop: 6,
    onPress: () => onPage(target),
  });
  return (
    <View style={styles.line}>
      {hasPlan && (
        <AnalyticsPressable
          {...marker(0, t("core_voice_plan_page"))}
          style={{ opacity: page === 0 ? 1 : 0.45 }}
        >
          <Text style={styles.plan}>📋</Text>
        </AnalyticsPressable>
      )}
      {slideKeys.map((key, index) => {
        const isCurrent = page === first + index;
        return (
          <AnalyticsPressable
            key={`d-${key}`}
            {...marker(first + index, t("core_voice_board_page", { index: index + 1 }))}
            style={{
              width: isCurrent ? Math.round(2.5 * dotSize) : dotSize,
              height: dotSize,
              borderRadius: dotSize / 2,
              backgroundColor: isCurrent ? accent : SCREEN_TEXT.dot,
            }}
          />
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  line: {
    height: 24,
    marginTop: 4,
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "center",
    gap: 7,
  },
  plan: { fontSize: 12, lineHeight: 18 },
});
