/*
 * Offers lexicons in an inline dropdown and hands back the code of the chosen one. The choice
 * itself stays with the caller, who passes it in again as `lexicon`.
 */
import type { StyleProp, ViewStyle } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { InlineDropdown } from "@/ui/sheets/InlineDropdown";
import type { ReadingLexicon } from "./api";

interface LexiconDropdownProps {
  lexicons: ReadingLexicon[];
  /**
   * A code, compared with the `value` of the options, not with their labels.
   */
  lexicon: string;
  onSelect: (code: string) => void;
  /** Says how many words each has. */
  showsCounts?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** Whose words stand out in a show. */
export function LexiconDropdown({ lexicons, lexicon, onSelect, showsCounts, style }: LexiconDropdownProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  // With counts a label reads like "Core（120）"; the value stays the bare code.
  return (
    <InlineDropdown
      label={t("drama_lexicon_picker_label")}
      placeholder={t("drama_lexicon_picker_label")}
      hideLabel
      options={lexicons.map(({ code, name, wordCount }) => ({
        value: code,
        label: showsCounts ? `${name}（${wordCount}）` : name,
      }))}
      value={lexicon}
      onSelect={onSelect}
      triggerStyle={[{ backgroundColor: colors.surface }, style]}
    />
  );
}
