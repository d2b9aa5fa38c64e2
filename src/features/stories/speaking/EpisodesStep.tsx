import ChevronRight from "lucide-react-native/icons/chevron-right";
import { useState } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { LIST_PACE } from "@/features/stories/shows/listPace";
import { SeasonDropdown } from "@/features/stories/shows/SeasonDropdown";
import { resolveSeasons } from "@/features/stories/shows/seasons";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useSideMargin } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { PressableScale } from "@/ui/controls/PressableScale";
import { Text } from "@/ui/controls/Text";
import type { SpeakingEpisode } from "./api";

interface EpisodesStepProps {
  episodes: SpeakingEpisode[];
  onOpen: (episode: SpeakingEpisode) => void;
}

export function EpisodesStep({ episodes, onOpen }: EpisodesStepProps) {
  const { bottom } = useSafeAreaInsets();
  const sideMargin = useSideMargin();
  const [chosenSeason, setChosenSeason] = useState<number | null>(null);
  const { seasons, season, hasSeveral, shown } = resolveSeasons(episodes, chosenSeason);
  return (
    <FlatList
      {...LIST_PACE}
      data={shown}
      keyExtractor={({ id }) => id}
      renderItem={({ item }) => <EpisodeRow episode={item} onPress={() => onOpen(item)} />}
      ListHeaderComponent={
        hasSeveral ? <SeasonDropdown seasons={seasons} season={season} onSelect={setChosenSeason} /> : null
      }
      contentContainerStyle={[
        styles.list,
        { paddingHorizontal: sideMargin, paddingBottom: bottom + spacing.lg },
      ]}
    />
  );
}

function EpisodeRow({ episode, onPress }: { episode: SpeakingEpisode; onPress: () => void }) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const themed = useThemedStyles(createStyles);
  const { code, title, expressionCount: count } = episode;
  return (
    <PressableScale
      accessibilityRole="button"
      accessibilityLabel={`${code} ${title}, ${t("speaking_episode_count", { count })}`}
      onPress={onPress}
      containerStyle={themed.row}
    >
      <View style={themed.texts}>
        <Text size="xs" weight="semibold" color="accentDark">
          {code}
        </Text>
        <Text weight="semibold" numberOfLines={2}>
          {title}
        </Text>
      </View>
      <View style={themed.chip}>
        <Text size="xs" weight="semibold" color="accentDark">
          {t("speaking_episode_count", { count })}
        </Text>
      </View>
      <ChevronRight size={18} color={colors.textTertiary} />
    </PressableScale>
  );
}

const styles = StyleSheet.create({ list: { gap: 10, paddingTop: spacing.md } });

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    row: {
      flexDirection: "row",
      alignItems: "center",
      gap: 10,
      padding: 14,
      borderRadius: radius.lg,
      borderCurve: "continuous",
      backgroundColor: colors.surface,
    },
    texts: { flex: 1, gap: 3 },
    chip: {
      paddingVertical: 4,
      paddingHorizontal: 10,
      borderRadius: radius.full,
      backgroundColor: colors.accentSubtle,
    },
  });
