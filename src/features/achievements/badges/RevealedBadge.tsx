import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { useTheme } from "@/theme/ThemeProvider";
import { radius } from "@/theme/tokens";
import { BadgeImage } from "./BadgeImage";

interface RevealedBadgeProps {
  source: number | { uri: string };
  badgeKey: string;
  /** 0 to 100: so much of the badge is won, from its foot up. */
  percent: number;
  /** of what is still to be won */
  opacity: number;
  onError: () => void;
  style?: StyleProp<ViewStyle>;
}

export function RevealedBadge({ source, badgeKey, percent, opacity, onError, style }: RevealedBadgeProps) {
  const { colors } = useTheme();
  return (
    <View style={[styles.window, style]}>
      <BadgeImage
        source={source}
        badgeKey={`${badgeKey}-base`}
        onError={onError}
        style={[styles.whole, { opacity }]}
      />
      {percent > 0 && (
        <View style={[styles.won, { height: `${percent}%` }]}>
          <BadgeImage
            source={source}
            badgeKey={`${badgeKey}-reveal`}
            style={[styles.picture, { height: `${10_000 / percent}%` }]}
          />
        </View>
      )}
      {percent > 0 && percent < 100 && (
        <View
          style={[
            styles.line,
            { bottom: `${percent}%`, backgroundColor: colors.achievementsBadgeRevealLine },
          ]}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  window: { aspectRatio: 1, borderRadius: radius.md, overflow: "hidden" },
  whole: { width: "100%", height: "100%" },
  won: { position: "absolute", right: 0, bottom: 0, left: 0, overflow: "hidden" },
  picture: { position: "absolute", bottom: 0, left: 0, width: "100%" },
  line: { position: "absolute", right: 0, left: 0, height: 2, pointerEvents: "none" },
});
