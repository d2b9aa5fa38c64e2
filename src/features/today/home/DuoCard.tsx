import ArrowUpRight from "lucide-react-native/icons/arrow-up-right";
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import type { UiClickTarget } from "@/analytics/events";
import { useTheme } from "@/theme/ThemeProvider";
import { CLIPPED } from "@/ui/clipped";
import { PressableScale } from "@/ui/controls/PressableScale";
import { Text } from "@/ui/controls/Text";

interface DuoCardProps {
  heading: string;
  /** what a screen reader says of the whole card */
  label: string;
  color: "cardRecentBg" | "cardRecommendBg";
  /** of its small signs */
  signColor: string;
  analyticsTarget?: UiClickTarget;
  onPress?: () => void;
  footer?: ReactNode;
  children: ReactNode;
}

/** One of the two cards that stand side by side on Home. */
export function DuoCard({
  heading,
  label,
  color,
  signColor,
  analyticsTarget,
  onPress,
  footer,
  children,
}: DuoCardProps) {
  const { colors, isDark } = useTheme();
  return (
    <PressableScale
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ disabled: !onPress }}
      analyticsTarget={analyticsTarget}
      scaleTo={0.985}
      disabled={!onPress}
      onPress={onPress}
      style={styles.place}
      containerStyle={[styles.card, { backgroundColor: colors[color] }]}
    >
      <View style={[styles.disc, isDark && styles.discInDark]} />
      <Text weight="bold" color="gray600" numberOfLines={1} adjustsFontSizeToFit style={styles.heading}>
        {heading}
      </Text>
      <View style={styles.body}>{children}</View>
      <View style={styles.footer}>
        <View style={styles.footerContent}>{footer}</View>
        <ArrowUpRight size={16} color={signColor} />
      </View>
    </PressableScale>
  );
}

/** Two cards side by side, as high as the higher one. */
export function TodayDuoRow({ left, right }: { left?: ReactNode; right?: ReactNode }) {
  if (!left && !right) return null;
  return (
    <View style={{ flexDirection: "row", alignItems: "stretch", gap: 12 }}>
      {left}
      {right}
    </View>
  );
}

export const duoCardText = StyleSheet.create({
  body: { fontSize: 16, lineHeight: 22, fontWeight: "700" },
  footer: { flexShrink: 1, fontSize: 12, fontWeight: "600" },
});

const styles = StyleSheet.create({
  place: { flex: 1 },
  card: { flex: 1, minHeight: 150, padding: 14, borderRadius: 20, overflow: CLIPPED },
  // A quarter of it shows, as in the hero.
  disc: {
    position: "absolute",
    right: -64,
    bottom: -64,
    width: 128,
    height: 128,
    borderRadius: 64,
    backgroundColor: "rgba(255, 255, 255, 0.42)",
  },
  discInDark: { backgroundColor: "rgba(255, 255, 255, 0.06)" },
  // As wide as "Recommended for You" in half a phone.
  heading: { fontSize: 13, letterSpacing: -0.1 },
  body: { flexGrow: 1, marginTop: 6, marginBottom: 8 },
  footer: { flexDirection: "row", alignItems: "center", minHeight: 20 },
  footerContent: { flex: 1, flexDirection: "row", alignItems: "center", gap: 4 },
});
