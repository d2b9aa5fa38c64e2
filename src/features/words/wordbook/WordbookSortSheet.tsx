/*
 * Offers the sort orders of the current tab as a radio group in a bottom sheet. The orders come
 * from sortsFor and their labels from the WORDBOOK_SORTS table, so this component has no list of
 * its own to keep in step.
 */
import { StyleSheet, View } from "react-native";
import type { WordStatus } from "@/features/words/types";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { LAYOUT_MAX_WIDTHS } from "@/theme/deviceClass";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { BottomSheet } from "@/ui/sheets/BottomSheet";
import { OptionRow } from "@/ui/sheets/OptionRow";
import { sortsFor, WORDBOOK_SORTS, type WordbookSortKey } from "./wordbookSort";

interface WordbookSortSheetProps {
  visible: boolean;
  tab: WordStatus;
  /**
   * Must be one of the tab's own orders for a row to be marked. The screen therefore passes the
   * sort in effect, not the raw choice.
   */
  current: WordbookSortKey;
  onSelect: (sort: WordbookSortKey) => void;
  onClose: () => void;
}

export function WordbookSortSheet({ visible, tab, current, onSelect, onClose }: WordbookSortSheetProps) {
  const { colors } = useTheme();
  const { t } = useMobileCoreI18n();
  return (
    <BottomSheet
      visible={visible}
      onClose={onClose}
      title={t("wordbook_sort_title")}
      backgroundColor={colors.surface}
      maxWidth={LAYOUT_MAX_WIDTHS.sheetPopup}
    >
      <View accessibilityRole="radiogroup" style={styles.list}>
        {sortsFor(tab).map((key) => (
          <OptionRow
            key={key}
            option={{ value: key, label: t(WORDBOOK_SORTS[key].label) }}
            isCurrent={key === current}
            onPress={() => {
              // Picking also closes the sheet, even when the row was already the current one.
              onSelect(key);
              onClose();
            }}
          />
        ))}
      </View>
    </BottomSheet>
  );
}

const styles = StyleSheet.create({ list: { paddingHorizontal: spacing.lg } });
