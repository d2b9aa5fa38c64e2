import { StyleSheet, View } from "react-native";
import { ShowCardFrame } from "@/features/stories/shows/ShowCardFrame";
import { ShowPicture } from "@/features/stories/shows/ShowPicture";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { ProgressBar } from "@/ui/controls/ProgressBar";
import { Text } from "@/ui/controls/Text";
import type { ReadingShow } from "./api";
import { readShare } from "./shows";

export function ShowCard({ show, onPress }: { show: ReadingShow; onPress: () => void }) {
  const { t } = useMobileCoreI18n();
  const { id, kind, episodeCount: count, readUnits: read, totalUnits: total, inReadingPlan } = show;
  const state = read > 0 ? t("drama_read_units", { read, total }) : t("drama_not_started");
  const progress = inReadingPlan ? `${t("reading_plan_added")} · ${state}` : state;
  const stands = read > 0 || inReadingPlan;
  return (
    <ShowCardFrame
      title={show.title}
      meta={t(kind === "tv_show" ? "drama_meta_series" : "drama_meta_book", { count })}
      picture={<ShowPicture id={id} kind={kind} />}
      progress={progress}
      onPress={onPress}
    >
      <View style={styles.progress}>
        <ProgressBar percent={readShare(show)} trackColor="border" style={styles.bar} />
        <Text
          size="xs"
          weight={stands ? "semibold" : "regular"}
          color={stands ? "accentDark" : "textSecondary"}
        >
          {progress}
        </Text>
      </View>
    </ShowCardFrame>
  );
}

const styles = StyleSheet.create({
  // A long text goes below the bar, which keeps enough room to say something.
  progress: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", columnGap: 10, rowGap: 6 },
  bar: { flexGrow: 1, flexBasis: 64 },
});
