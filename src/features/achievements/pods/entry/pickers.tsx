/*
 * Two radio groups for the form of a new pod, one of emblem badges and one of language chips.
 * Neither keeps the choice: value comes from the parent, a press reports the new one through
 * onChange, and the mark moves with the next render. Both use the label and the styles further
 * down, which works because these are read at render time, after the module has loaded.
 */
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { EmblemBadge } from "@/features/achievements/pods/EmblemBadge";
import type { PodLabels } from "@/features/achievements/pods/labels";
import { OutlineChip } from "@/features/achievements/pods/OutlineChip";
import { LANG_OPTIONS } from "@/features/achievements/pods/podTexts";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";

interface EmblemPickerProps {
  /**
   * The strings serve as React keys, so none may occur twice. They are also the spoken labels,
   * with the colon made a space: "wave:blue" becomes "wave blue".
   */
  options: string[];
  value: string;
  onChange: (emblem: string) => void;
  label: string;
}

/**
 * Goes into both the padding and the corner radius of an emblem, so that the two change together.
 */
const RING = 3;

/** An emblem that is not offered is none of them. */
export function EmblemPicker({ options, value, onChange, label }: EmblemPickerProps) {
  const { colors } = useTheme();
  // Unchosen emblems have a border too, though a transparent one, so that choosing does not shift
  // the layout.
  return (
    <View>
      <FieldLabel>{label}</FieldLabel>
      <View accessibilityRole="radiogroup" style={styles.emblems}>
        {options.map((emblem) => (
          <AnalyticsPressable
            key={emblem}
            accessibilityRole="radio"
            accessibilityLabel={emblem.replace(":", " ")}
            accessibilityState={{ checked: emblem === value }}
            onPress={() => onChange(emblem)}
            style={dimsWhenPressed([
              styles.emblem,
              { borderColor: emblem === value ? colors.accent : "transparent" },
            ])}
          >
            <EmblemBadge emblem={emblem} size={34} />
          </AnalyticsPressable>
        ))}
      </View>
    </View>
  );
}

interface LangPickerProps {
  /**
   * An empty string stands for any language and marks the chip that is added last.
   */
  value: string;
  onChange: (code: string) => void;
  L: PodLabels;
}

/**
 * The added chip has an empty code as its key, so LANG_OPTIONS must not hold an empty code itself.
 */
export const LangPicker = ({ value, onChange, L }: LangPickerProps) => (
  <View>
    <FieldLabel>{L.langTag}</FieldLabel>
    <View accessibilityRole="radiogroup" style={styles.languages}>
      {[...LANG_OPTIONS, { code: "", label: L.langAny }].map(({ code, label }) => (
        <OutlineChip key={code} label={label} active={code === value} onPress={() => onChange(code)} />
      ))}
    </View>
  </View>
);

const FieldLabel = ({ children }: { children: string }) => (
  <Text size="sm" weight="semibold" style={styles.label}>
    {children}
  </Text>
);

/**
 * A badge of 34 gains 2 of padding and 2 of border on each side, which makes 42. The radius of 17
 * + 3 + 1 = 21 is half of that, hence a circle. Another badge size or border width has to be
 * carried into these sums.
 */
const styles = StyleSheet.create({
  label: { marginBottom: spacing.sm },
  emblems: { flexDirection: "row", flexWrap: "wrap", gap: 6 },
  emblem: { padding: RING - 1, borderWidth: 2, borderRadius: 17 + RING + 1 },
  languages: { flexDirection: "row", flexWrap: "wrap", gap: spacing.sm },
});
