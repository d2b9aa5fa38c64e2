import { StyleSheet, View } from "react-native";
import { Stars } from "./Stars";
import { TIER_THEMES, tierKeyOf } from "./tiers";

export function TierBadge({ tier, star }: { tier: number; star: number }) {
  const key = tierKeyOf(tier);
  const { icon: Icon, background, foreground } = TIER_THEMES[key];
  return (
    <View aria-hidden style={[styles.badge, { backgroundColor: background }]}>
      <Icon size={26} color={foreground} />
      {key !== "hall" && star > 0 && (
        <Stars filled={Math.min(Math.floor(star), 5)} size={11} color={foreground} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  badge: { width: 74, height: 74, alignItems: "center", justifyContent: "center", gap: 4, borderRadius: 18 },
});
