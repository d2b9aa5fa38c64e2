/*
 * Draws one show as a pressable card with its cover, a count of its expressions and the learner's
 * progress through its units. The layout comes from a shared frame, and the card supplies the
 * texts, the picture and the figures. The cover remembers a failed load and falls back to a drawn
 * picture.
 */
import { Image } from "expo-image";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { ShowCardFrame } from "@/features/stories/shows/ShowCardFrame";
import { ShowPicture } from "@/features/stories/shows/ShowPicture";
import type { ShowCategory } from "@/features/stories/shows/showBrowser";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { radius } from "@/theme/tokens";
import { ProgressBar } from "@/ui/controls/ProgressBar";
import { Text } from "@/ui/controls/Text";
import type { SpeakingShow } from "./api";
import { buildShowMeta, practicedShare } from "./shows";

interface ShowCardProps {
  show: SpeakingShow;
  categories: ShowCategory[];
  onPress: () => void;
}

/**
 * Shared by the image and the picture that stands in for it, so the card keeps its layout when one
 * replaces the other.
 */
const COVER = 48;

export function ShowCard({ show, categories, onPress }: ShowCardProps) {
  const { t } = useMobileCoreI18n();
  // These two count units, while show.total, printed large below, counts expressions. The renaming
  // must not blur them.
  const { doneUnits: done, totalUnits: total } = show;
  // Goes both to the frame and under the bar. With 2 of 8 units done it gives the counted text;
  // with 0 it says that the show is not started.
  const progress = done > 0 ? t("speaking_units_progress", { done, total }) : t("speaking_not_started");
  return (
    <ShowCardFrame
      title={show.title}
      meta={buildShowMeta(show, categories, (count) => t("drama_meta_series", { count }))}
      picture={<Cover {...show} />}
      progress={progress}
      onPress={onPress}
    >
      <View style={styles.count}>
        <Text weight="extrabold" color="warning" style={styles.total}>
          {show.total}
        </Text>
        <Text size="sm" color="textSecondary">
          {t("speaking_expr_unit")}
        </Text>
      </View>
      <View style={styles.progress}>
        <ProgressBar percent={practicedShare(show)} trackColor="border" />
        <Text size="xs" color={done > 0 ? "accentDark" : "textSecondary"}>
          {progress}
        </Text>
      </View>
    </ShowCardFrame>
  );
}

function Cover({ id, kind, coverUrl }: SpeakingShow) {
  // Stays set for as long as this cover is mounted, so an image that failed is not tried again on
  // every render.
  const [isBroken, setIsBroken] = useState(false);
  if (!coverUrl || isBroken) return <ShowPicture id={id} kind={kind} size={COVER} />;
  return (
    <Image source={coverUrl} contentFit="cover" onError={() => setIsBroken(true)} style={styles.cover} />
  );
}

const styles = StyleSheet.create({
  cover: { width: COVER, height: COVER, borderRadius: radius.md },
  count: { flexDirection: "row", alignItems: "baseline", gap: 6, marginBottom: -6 },
  progress: { gap: 8 },
  total: { fontSize: 24, fontVariant: ["tabular-nums"] },
});
