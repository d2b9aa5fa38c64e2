import Star from "lucide-react-native/icons/star";
import { StyleSheet, View } from "react-native";

interface StarsProps {
  filled: number;
  /** Drawn as outlines behind the others. */
  missing?: number;
  size: number;
  color: string;
}

export function Stars({ filled, missing = 0, size, color }: StarsProps) {
  return (
    <View aria-hidden style={styles.row}>
      {Array.from({ length: filled + missing }, (_, index) => (
        <Star
          // biome-ignore lint/suspicious/noArrayIndexKey: Stars are all alike.
          key={index}
          size={size}
          color={color}
          fill={index < filled ? color : "none"}
          style={{ opacity: index < filled ? 1 : 0.3 }}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: "row", alignItems: "center", gap: 2 } });
