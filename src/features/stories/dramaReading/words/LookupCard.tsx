import { memo } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { failureMessage } from "@/data/failureMessage";
import { fittingSize } from "@/features/words/fittingSize";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { LiveView } from "@/platform/liveRegion";
import { useWindowSize } from "@/platform/windowSize";
import type { ThemeColors } from "@/theme/colors";
import { LAYOUT_MAX_WIDTHS } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { BottomSheet } from "@/ui/sheets/BottomSheet";
import { AddWordButton } from "./AddWordButton";
import { PhoneticDisplay } from "./PhoneticDisplay";
import { SheetHeader } from "./SheetHeader";
import { VocabCardBody } from "./VocabCardBody";
import type { EpisodeOfShow } from "./vocabulary";
import type { LookedUp } from "./wordLookup";

interface LookupCardProps {
  lookup: LookedUp;
  place: EpisodeOfShow;
  onClose: () => void;
  /** Tells where in the window the card's upper edge comes to rest. */
  onPlace: (top: number) => void;
}

/** The word that was tapped in an episode. */
export function LookupCard({ lookup, place, onClose, onPlace }: LookupCardProps) {
  const { colors } = useTheme();
  return (
    <BottomSheet
      visible={lookup.entry !== null}
      label={lookup.entry?.word}
      backdropOpacity={0.3}
      backgroundColor={colors.surface}
      maxWidth={LAYOUT_MAX_WIDTHS.sheetPopup}
      maxHeightRatio={0.82}
      onPlace={onPlace}
      onClose={onClose}
    >
      <LastingContent lookup={lookup} place={place} onClose={onClose} />
    </BottomSheet>
  );
}

/** The close button and the margins. */
const BESIDE_WORD = 112;

/** While the sheet leaves, the card stays as it was. */
const LastingContent = memo(Content, (_before, { lookup }) => lookup.entry === null);

function Content({ lookup, place, onClose }: Omit<LookupCardProps, "onPlace">) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const { width, fontScale } = useWindowSize();
  const { entry, isLoading, isNoWord, failure } = lookup;
  if (!entry) return null;
  const room = (Math.min(width, LAYOUT_MAX_WIDTHS.sheetPopup) - BESIDE_WORD) / fontScale;
  return (
    <View style={styles.card}>
      <SheetHeader onClose={onClose}>
        <Text
          weight="bold"
          accessibilityRole="header"
          numberOfLines={1}
          adjustsFontSizeToFit
          style={[styles.word, { fontSize: fittingSize(entry.word, 32, room) }]}
        >
          {entry.word}
        </Text>
        <PhoneticDisplay entry={entry} />
      </SheetHeader>
      <ScrollView style={styles.scroll} contentContainerStyle={styles.content}>
        <LiveView>
          {isLoading ? (
            <View style={styles.notice}>
              <Spinner size="small" />
              <Text color="textSecondary">{t("core_translating")}</Text>
            </View>
          ) : isNoWord ? (
            <View style={styles.notice}>
              <Text color="textSecondary">{t("core_not_a_word")}</Text>
            </View>
          ) : failure ? (
            <View style={[styles.notice, styles.failure]}>
              <Text weight="semibold" color="dangerText">
                {t("core_translation_failed")}
              </Text>
              <Text size="sm" color="textSecondary" align="center">
                {failureMessage(failure, t("core_please_try_again_later"))}
              </Text>
            </View>
          ) : (
            <VocabCardBody entry={entry} />
          )}
        </LiveView>
      </ScrollView>
      {isNoWord || failure ? null : (
        <View style={styles.add}>
          {isLoading ? null : <AddWordButton key={entry.word} entry={entry} place={place} />}
        </View>
      )}
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: { flexShrink: 1, gap: spacing.md },
    word: { lineHeight: 42 },
    scroll: { flexGrow: 0, flexShrink: 1, maxHeight: 360 },
    // As high as most answers: the card stands still when one comes.
    content: { minHeight: 132, paddingHorizontal: spacing.lg },
    notice: {
      minHeight: 132,
      flexDirection: "row",
      alignItems: "center",
      justifyContent: "center",
      gap: spacing.sm,
      padding: spacing.md,
      borderRadius: radius.lg,
      backgroundColor: colors.surfaceSunken,
    },
    failure: { flexDirection: "column", backgroundColor: colors.dangerSubtle },
    add: { minHeight: 52, paddingHorizontal: spacing.lg },
  });
