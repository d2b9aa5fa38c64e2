import { StyleSheet, View } from "react-native";
import { TIER_LADDER } from "./tiers";

/** From the first star to the Hall, a group for each tier. */
const GROUPS = TIER_LADDER.toReversed().map(({ tier, stars }) => ({
  tier,
  stars: Array.from({ length: Number.isFinite(stars) ? stars : 1 }, (_, index) => index + 1),
}));

interface StepTrackProps {
  tier: number;
  star: number;
  color: string;
}

/** How far the climb has come. */
export function StepTrack({ tier, star, color }: StepTrackProps) {
  const place = (other: number, otherStar: number) =>
    other === tier ? Math.sign(otherStar - (tier === 6 ? 1 : Math.max(1, star))) : Math.sign(other - tier);
  return (
    <View aria-hidden style={styles.track}>
      {GROUPS.map((group) => (
        <View key={group.tier} style={[styles.group, { flexGrow: group.stars.length }]}>
          {group.stars.map((one) => {
            const side = place(group.tier, one);
            return (
              <View
                key={one}
                style={[
                  styles.bar,
                  { backgroundColor: color, opacity: side < 0 ? 0.6 : 0.18 },
                  side === 0 && styles.present,
                ]}
              />
            );
          })}
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  track: { flex: 1, flexDirection: "row", alignItems: "center", gap: 7 },
  group: { flexBasis: 0, flexDirection: "row", alignItems: "center", gap: 2 },
  bar: { flex: 1, height: 5, borderRadius: 2.5 },
  present: { height: 9, borderRadius: 4.5, opacity: 1 },
});
