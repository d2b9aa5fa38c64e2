import { Animated, Pressable, StyleSheet } from "react-native";

interface SheetBackdropProps {
  opacity: Animated.Value | number;
  color?: string;
  label: string;
  onPress: () => void;
}

/**
 * Dims what lies below a sheet and closes it. It stands after the sheet in the tree, so that the keyboard's focus
 * comes to the sheet first.
 */
export function SheetBackdrop({ opacity, color = "#000", label, onPress }: SheetBackdropProps) {
  return (
    <Animated.View style={[StyleSheet.absoluteFill, { backgroundColor: color, opacity }]}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={label}
        onPress={onPress}
        style={styles.touchArea}
      />
    </Animated.View>
  );
}

const styles = StyleSheet.create({ touchArea: { flex: 1 } });
