/*
 * Shows grouped lexicons in a bottom sheet and hands the tapped one to its owner. It keeps no
 * choice of its own: what is visible, selected or loading comes in through the props. A tap does
 * not close the sheet either, so the owner has to do that.
 */
import Check from "lucide-react-native/icons/check";
import { StyleSheet, View } from "react-native";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { SectionTitle } from "@/ui/controls/SectionTitle";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { BottomSheet } from "@/ui/sheets/BottomSheet";
import { SheetScroll } from "@/ui/sheets/SheetScroll";
import { LexiconDot } from "./LexiconDot";
import { LexiconCard, LexiconRow } from "./LexiconRow";
import { PickerHeader } from "./PickerHeader";

export interface LexiconSheetItem {
  /**
   * Compared with `loadingId`, so an id that stands in two sections shows as busy in both.
   */
  id: number;
  name: string;
  /** The accent colour without it. */
  color?: string;
  subtitle?: string;
  /**
   * Tints the row, and puts a check at its end unless a spinner or an action label stands there.
   */
  selected?: boolean;
  disabled?: boolean;
  /** What a tap does, where it does more than choose. */
  actionLabel?: string;
}

/**
 * The title also serves as the React key, and a missing one counts as empty. Titles must therefore
 * differ, and at most one section can go without.
 */
export interface LexiconSheetSection {
  title?: string;
  items: LexiconSheetItem[];
}

interface LexiconBottomSheetProps {
  visible: boolean;
  title: string;
  closeLabel: string;
  sections: LexiconSheetSection[];
  /** The lexicon that is at work. */
  loadingId: number | null;
  onClose: () => void;
  /**
   * Gets the whole item; it is not called for a row that is disabled or loading.
   */
  onSelect: (item: LexiconSheetItem) => void;
}

/** Lexicons to choose from, in groups. */
export function LexiconBottomSheet({
  visible,
  title,
  closeLabel,
  sections,
  loadingId,
  onClose,
  onSelect,
}: LexiconBottomSheetProps) {
  const { colors } = useTheme();
  // The key of a row joins id and name, so two items of a section may share an id as long as their
  // names differ. Just the loading row is blocked; the others can still be tapped, and an owner
  // that allows one job at a time must see to that itself.
  return (
    <BottomSheet visible={visible} onClose={onClose} label={title} showHandle={false} maxHeightRatio={0.82}>
      <PickerHeader title={title} closeLabel={closeLabel} onClose={onClose} />
      <SheetScroll showsVerticalScrollIndicator={false} contentContainerStyle={styles.content}>
        {sections.map(({ title: heading, items }) => (
          <View key={heading ?? ""}>
            {heading ? <SectionTitle style={styles.heading}>{heading}</SectionTitle> : null}
            <LexiconCard>
              {items.map((item, index) => (
                <LexiconRow
                  key={`${item.id} ${item.name}`}
                  name={item.name}
                  mark={<LexiconDot color={item.color ?? colors.accent} />}
                  details={
                    item.subtitle ? (
                      <Text size="sm" color="textSecondary" numberOfLines={2}>
                        {item.subtitle}
                      </Text>
                    ) : null
                  }
                  end={<ItemEnd item={item} isLoading={item.id === loadingId} />}
                  isFirst={index === 0}
                  selected={item.selected}
                  disabled={item.disabled}
                  busy={item.id === loadingId}
                  pressedOpacity={0.85}
                  onPress={() => onSelect(item)}
                />
              ))}
            </LexiconCard>
          </View>
        ))}
      </SheetScroll>
    </BottomSheet>
  );
}

/**
 * What stands at the end of a row, by rank: the spinner, then the action label, then the check. A
 * selected item with an action label thus shows the label and no check, and one with none of the
 * three shows nothing.
 */
function ItemEnd({ item, isLoading }: { item: LexiconSheetItem; isLoading: boolean }) {
  const { colors } = useTheme();
  const chip = useThemedStyles(createChipStyles);
  if (isLoading) return <Spinner />;
  if (item.actionLabel) {
    return (
      <View style={chip.body}>
        <Text size="sm" weight="bold" color="accent">
          {item.actionLabel}
        </Text>
      </View>
    );
  }
  return item.selected ? <Check size={20} color={colors.accent} /> : null;
}

const styles = StyleSheet.create({
  content: { gap: spacing.lg, paddingHorizontal: spacing.md },
  heading: { marginBottom: spacing.sm, marginHorizontal: 4 },
});

/**
 * These need the colours of the theme and so are built through `useThemedStyles`, unlike the fixed
 * ones above.
 */
const createChipStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    body: {
      paddingHorizontal: 14,
      paddingVertical: 6,
      borderRadius: radius.full,
      backgroundColor: colors.accentSubtle,
    },
  });
