import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { RoundMark } from "@/ui/controls/RoundMark";
import { Text } from "@/ui/controls/Text";

interface ChoiceQuestionProps {
  /** With its number, where there are several. */
  question: string;
  options: string[];
  /** The place of the chosen option; -1: none yet. */
  chosen: number;
  disabled?: boolean;
  onChoose: (option: number) => void;
}

/** A question with its possible answers, one of which holds. */
export function ChoiceQuestion({ question, options, chosen, disabled, onChoose }: ChoiceQuestionProps) {
  const styles = useThemedStyles(createStyles);
  return (
    <View accessibilityRole="radiogroup" accessibilityLabel={question} style={styles.question}>
      <Text weight="semibold" lineFactor={1.4}>
        {question}
      </Text>
      {options.map((option, place) => {
        const isChosen = place === chosen;
        return (
          <AnalyticsPressable
            // biome-ignore lint/suspicious/noArrayIndexKey: an answer is the place of its option
            key={place}
            accessibilityRole="radio"
            accessibilityState={{ checked: isChosen, disabled }}
            disabled={disabled}
            onPress={() => onChoose(place)}
            style={dimsWhenPressed([styles.option, isChosen && styles.chosen])}
          >
            <RoundMark isChosen={isChosen} />
            <ControlText style={[styles.label, isChosen && styles.chosenLabel]}>{option}</ControlText>
          </AnalyticsPressable>
        );
      })}
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    question: { gap: spacing.sm },
    option: {
      minHeight: 52,
      flexDirection: "row",
      alignItems: "center",
      gap: 12,
      paddingVertical: 10,
      paddingHorizontal: 14,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: radius.lg,
    },
    chosen: { borderColor: colors.accent, backgroundColor: colors.accentFaint },
    label: { flex: 1, fontSize: 15, lineHeight: 21, color: colors.textPrimary },
    chosenLabel: { fontWeight: typography.fontWeight.semibold },
  });
