/*
 * Introduces a round before it starts: the pack's title and subtitle, a chip with difficulty and
 * number of words, and a small picture of each item. It keeps no state; one button starts the
 * round and the other leads back to the choice of difficulty, both through callbacks.
 */
import ChevronLeft from "lucide-react-native/icons/chevron-left";
import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { Text } from "@/ui/controls/Text";
import { Screen } from "@/ui/Screen";
import { difficultyLabel } from "./difficultyLabels";
import type { WordSnapItem, WordSnapPackDetail } from "./packs";
import { Snapshot, WordSnapVisual } from "./Snapshot";
import { MicBadge } from "./WordSnapDifficultyPicker";

/**
 * Together with GAP this sets the width of the picture block, so the real snapshots and the
 * computed width have to use the same two constants.
 */
const PICTURE = 52;
const GAP = 12;

interface RoundIntroProps {
  pack: WordSnapPackDetail;
  items: WordSnapItem[];
  onStart: () => void;
  onChange: () => void;
}

/**
 * The columns follow from the number of rows needed. 8 items need ceil(8 / 5) = 2 rows and get 4
 * columns; 7 items get 4 as well, as 4 and 3. The block is then at most 4 * 64 = 256 wide: four
 * pictures with three gaps take 244, while a fifth would need 308 and wraps. At least one item is
 * needed, since 0 / 0 gives NaN.
 */
export function RoundIntro({ pack, items, onStart, onChange }: RoundIntroProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  // Rows of the same length, with five at most.
  const columns = Math.ceil(items.length / Math.ceil(items.length / 5));
  // Counts the items handed in for this round, which is also the number of pictures drawn below.
  const count = t("wordsnap_difficulty_round_size", { count: items.length });
  return (
    <Screen scroll column={420} contentStyle={styles.page}>
      <MicBadge />
      <Text size="xl" weight="extrabold" align="center" accessibilityRole="header">
        {pack.title}
      </Text>
      <Text color="textSecondary" align="center" lineFactor={1.4}>
        {pack.subtitle || t("wordsnap_library_desc")}
      </Text>
      <View style={[styles.chip, { backgroundColor: colors.accentSubtle }]}>
        <Text size="sm" weight="semibold" color="accentDark">
          {`${t(difficultyLabel(pack.difficulty))} · ${count}`}
        </Text>
      </View>
      <View style={[styles.pictures, { maxWidth: columns * (PICTURE + GAP) }]}>
        {items.map((item, place) => (
          <Snapshot key={item.id} size={PICTURE} padding={6} radius={14} turn={place % 2 === 0 ? -3 : 3}>
            <WordSnapVisual item={item} size="intro" />
          </Snapshot>
        ))}
      </View>
      <AppButton title={t("wordsnap_start")} onPress={onStart} />
      <AppButton
        variant="ghost"
        title={t("wordsnap_change_difficulty")}
        leftIcon={<ChevronLeft size={18} color={colors.textSecondary} />}
        onPress={onChange}
      />
    </Screen>
  );
}

/**
 * The gap here is the one the maximum width is computed with; a different value would break the
 * rows elsewhere.
 */
const styles = StyleSheet.create({
  page: { justifyContent: "center", gap: spacing.sm, paddingVertical: spacing.lg },
  chip: { alignSelf: "center", paddingVertical: 6, paddingHorizontal: 14, borderRadius: radius.full },
  pictures: {
    alignSelf: "center",
    flexDirection: "row",
    flexWrap: "wrap",
    justifyContent: "center",
    gap: GAP,
    marginVertical: spacing.md,
  },
});
