/*
 * Draws a short text on a rounded, coloured box. Two tables decide its looks: the variant picks a
 * pair of colour names that are resolved against the current theme, and the size picks the
 * measures.
 */
import { View } from "react-native";
import { useTheme } from "@/theme/ThemeProvider";
import { typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";

interface BadgeProps {
  text: string;
  /**
   * Taken from the table's keys, so a new row in COLORS is accepted as a variant at once.
   */
  variant?: keyof typeof COLORS;
  size?: keyof typeof SIZES;
}

/**
 * Each pair is ground first, then ink. The const assertion keeps the names literal, so they can
 * index the theme's colours.
 */
const COLORS = {
  info: ["infoSubtle", "infoText"],
  success: ["successSubtle", "successText"],
  warning: ["warningSubtle", "warningText"],
  danger: ["dangerSubtle", "dangerText"],
  neutral: ["gray100", "gray500"],
  purple: ["purpleSubtle", "purple"],
} as const;

const SIZES = {
  sm: { fontSize: 11, paddingHorizontal: 8, paddingVertical: 2, borderRadius: 6 },
  md: { fontSize: 12, paddingHorizontal: 16, paddingVertical: 4, borderRadius: 8 },
};

/** A word on a coloured ground. */
export function Badge({ text, variant = "info", size = "sm" }: BadgeProps) {
  const { colors } = useTheme();
  const [ground, ink] = COLORS[variant];
  // The font size belongs to the text and the remaining measures to the box around it, so a field
  // added to SIZES lands on the box unless it is taken out here.
  const { fontSize, ...box } = SIZES[size];
  return (
    <View style={{ alignSelf: "flex-start", backgroundColor: colors[ground], ...box }}>
      <ControlText style={{ fontSize, fontWeight: typography.fontWeight.medium, color: colors[ink] }}>
        {text}
      </ControlText>
    </View>
  );
}
