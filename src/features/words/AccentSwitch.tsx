import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, typography } from "@/theme/tokens";
import { hitSlopForSize } from "@/theme/touch";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { usePhoneticAccent } from "./phoneticAccent";

interface AccentSwitchProps {
  labels: { us: string; uk: string };
  /** The chosen part is filled with the accent colour instead of a touch of it. */
  solid?: boolean;
}

const ACCENTS = ["us", "uk"] as const;
const PART_HEIGHT = 26;

/** Chooses how words are transcribed in the whole app. */
export function AccentSwitch({ labels, solid = false }: AccentSwitchProps) {
  const styles = useThemedStyles(createStyles);
  const { accent: chosen, setAccent } = usePhoneticAccent();
  const chosenStyle = solid ? styles.solid : styles.chosen;
  const chosenLabel = solid ? styles.solidLabel : styles.chosenLabel;
  return (
    <View style={styles.toggle}>
      {ACCENTS.map((accent) => (
        <AnalyticsPressable
          key={accent}
          accessibilityRole="button"
          accessibilityLabel={`${accent.toUpperCase()} accent`}
          accessibilityState={{ selected: accent === chosen }}
          hitSlop={{ ...hitSlopForSize(PART_HEIGHT), left: 0, right: 0 }}
          onPress={() => setAccent(accent)}
          style={dimsWhenPressed([styles.part, accent === chosen && chosenStyle])}
        >
          <ControlText style={[styles.label, accent === chosen && chosenLabel]}>{labels[accent]}</ControlText>
        </AnalyticsPressable>
      ))}
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    toggle: {
      flexDirection: "row",
      padding: 2,
      borderRadius: radius.full,
      backgroundColor: colors.controlFill,
    },
    part: {
      minWidth: 40,
      minHeight: PART_HEIGHT,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: radius.full,
    },
    chosen: { backgroundColor: colors.accentSubtle },
    solid: { backgroundColor: colors.accent },
    label: {
      fontSize: typography.fontSize.xs,
      fontWeight: typography.fontWeight.semibold,
      color: colors.textSecondary,
    },
    chosenLabel: { color: colors.accentDark },
    solidLabel: { color: colors.onAccent },
  });
