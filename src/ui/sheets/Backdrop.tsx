import { Animated, Pressable, StyleSheet } from "react-native";

interface BackdropProps {
  opacity: Animated.Value | number;
  color?: string;
  label: string;
  /** Without it the backdrop only dims. */
  onPress?: () => void;
}

/**
 * Dims what lies below a sheet or dialog and closes it. It stands after the two in the tree, so that the focus
 * comes to their own controls first.
 */
export function Backdrop({ opacity, color = "#000", label, onPress }: BackdropProps) {
  return (
    <Animated.View style={[StyleSheet.absoluteFill, { backgroundColor: color, opacity }]}>
      {onPress ? (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={label}
          // Nobody would see the focus there, and the Escape key closes as well.
          tabIndex={-1}
          onPress={onPress}
          style={styles.touchArea}
        />
      ) : null}
    </Animated.View>
  );
}

const styles = StyleSheet.create({ touchArea: { flex: 1 } });
