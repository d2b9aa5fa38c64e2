/*
 * Loads one express material by the id in the route and shows it for reading, with a loading or
 * error state until it is there. Once the material has arrived, Reader takes over: it fetches the
 * learner's words for the text, marks them and opens a card for a tapped word. Depending on where
 * the text came from, a diagnosis or a transcript stands above it. The card and the text are
 * coordinated through useCardRoom, which supplies the lift applied to the content.
 */
import { type RouteProp, useNavigation, useRoute } from "@react-navigation/native";
import { useEffect } from "react";
import { View } from "react-native";
import { useArticleLearningWords } from "@/features/articles/queries";
import { useCardRoom } from "@/features/articles/reading/words/useCardRoom";
import { formsOf } from "@/features/articles/reading/words/wordbooks";
import { TranslationModal } from "@/features/words/TranslationModal";
import type { WordStatus } from "@/features/words/types";
import { useTappedWord } from "@/features/words/useTappedWord";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { RootRoutes } from "@/routes";
import { spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { ErrorState } from "@/ui/ErrorState";
import { Lifted } from "@/ui/moving/Lifted";
import { Screen } from "@/ui/Screen";
import type { ExpressMaterial } from "./api";
import { BilingualReader } from "./BilingualReader";
import { DiagnosisPanel } from "./DiagnosisPanel";
import { LoadingState } from "./LoadingState";
import { OriginalTranscriptPanel } from "./OriginalTranscriptPanel";
import { useExpressMaterialQuery } from "./queries";

const LOOK_UP = {
  category: "api",
  errorCode: "WORD_LOOKUP_FAILED",
  operation: "express_word_lookup",
  screen: "ExpressDetail",
};

/** A text that was made to order, to be read. */
export function ExpressDetailScreen() {
  const { id } = useRoute<RouteProp<RootRoutes, "ExpressDetail">>().params;
  const { t } = useMobileCoreI18n();
  const navigation = useNavigation();
  const { data: material, isFetching, refetch } = useExpressMaterialQuery(id);

  // Taken out as a string so that the effect depends on its value; a refetched material with the
  // same title does not set the header again.
  const title = material?.title;
  useEffect(() => {
    // Without a title the header keeps the options it already has.
    if (title) navigation.setOptions({ title, headerTitle: () => <HeaderTitle title={title} /> });
  }, [navigation, title]);

  // Checked before the fetching flag, so a refetch in the background does not replace a text that
  // is being read.
  if (material) return <Reader material={material} />;
  // With no material and no fetch under way, the error is shown. A retry sets isFetching again,
  // which brings the loading state back.
  return (
    <Screen>
      {isFetching ? (
        <LoadingState />
      ) : (
        <ErrorState
          title={t("express_load_failed")}
          retryLabel={t("core_retry")}
          onRetry={() => void refetch()}
          dismissLabel={t("core_voice_back_label")}
          onDismiss={navigation.goBack}
        />
      )}
    </Screen>
  );
}

const HeaderTitle = ({ title }: { title: string }) => (
  <Text
    weight="semibold"
    align="center"
    numberOfLines={1}
    accessibilityRole="header"
    style={{ maxWidth: 220 }}
  >
    {title}
  </Text>
);

/**
 * A component of its own, so its hooks run with a material at hand and need not follow the early
 * return above.
 */
function Reader({ material }: { material: ExpressMaterial }) {
  const { title, sentences, sourcePayload } = material;
  // The sentences are joined with a space, so the last word of one does not run into the first of
  // the next.
  const { data: learningWords } = useArticleLearningWords(
    "",
    sentences.map(({ target }) => target).join(" "),
  );
  // Each form of a word gets the status of its entry, with "learning" where none is set. If two
  // entries share a form, the later one wins. Until the words have loaded the map is empty and
  // nothing is marked.
  const wordStatusMap = new Map<string, WordStatus>(
    learningWords?.words.flatMap((entry) => formsOf(entry).map((form) => [form, entry.status ?? "learning"])),
  );
  // The known words are the keys of the same map, so a form that is marked in the text also counts
  // as known on the card.
  const words = useTappedWord({
    title: title || "Express",
    knownWords: new Set(wordStatusMap.keys()),
    report: LOOK_UP,
  });
  const room = useCardRoom(words.card.visible);
  // The card lies in the overlay, outside the lifted content, so it does not move along with the
  // text. The source has a single type, so at most one of the two panels appears, and a
  // voice_target without a diagnosis shows neither.
  return (
    <Screen
      column
      scroll
      contentStyle={{ paddingVertical: spacing.md }}
      overlay={<TranslationModal {...words.card} onPlace={room.placeCard} />}
    >
      <Lifted by={room.lift}>
        <View style={{ gap: spacing.md }}>
          {sourcePayload?.type === "voice_target" && sourcePayload.diagnosis ? (
            <DiagnosisPanel diagnosis={sourcePayload.diagnosis} />
          ) : null}
          {sourcePayload?.type === "voice_native" ? (
            <OriginalTranscriptPanel transcript={sourcePayload.transcript} />
          ) : null}
          <BilingualReader
            material={material}
            wordStatusMap={wordStatusMap}
            markedWords={words.added}
            onWordPress={(word, context, touch) => {
              // The room hears of the touch before the lookup starts, so it knows the place by the
              // time the card becomes visible.
              room.touch({}, touch);
              words.lookUp(word, context);
            }}
          />
        </View>
      </Lifted>
    </Screen>
  );
}
