/*
 * Opens the translation card with invented answers and shows the smaller pieces, tokens, phonetics
 * and definitions, on the page itself. One piece of state holds the open card and decides both
 * whether the modal is visible and what it contains. The progress of adding a word is kept apart
 * from it, since it changes while the card stays open. No word is looked up or saved.
 */
import { useState } from "react";
import { PhoneticDisplay } from "@/features/words/PhoneticDisplay";
import { TranslationModal } from "@/features/words/TranslationModal";
import type { WordTranslation } from "@/features/words/types";
import { WordDefinition } from "@/features/words/WordDefinition";
import type { AddStatus } from "@/features/words/WordLookupCard";
import { WordToken } from "@/features/words/WordToken";
import { ExamplePage, Examples } from "@/gallery/Examples";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { AppButton } from "@/ui/controls/AppButton";
import { Text } from "@/ui/controls/Text";

/**
 * Null data has two meanings: with `loading` the answer is on its way, without it there is none.
 * Both flags count as false when left out.
 */
interface Card {
  word: string;
  data: WordTranslation | null;
  loading?: boolean;
  known?: boolean;
}

/**
 * Builds an answer as a heading line with the translation below it, so "n. 灯塔" ends up on the
 * second line of `translate`.
 */
const answer = (translate: string, context_meaning: string): WordTranslation => ({
  translate: `===基本释义===\n${translate}`,
  definition: "",
  context_meaning,
  is_word: true,
  audio_url: "",
  audio_cache_key: "",
});

const ENGLISH = answer(
  "n. a tower with a light that gives warning of shoals to passing ships",
  "a tower with a light that guides ships at night",
);
/**
 * The meaning in context has two lines here, the Chinese word and then the English explanation,
 * where the English answer has one.
 */
const CHINESE = answer("n. 灯塔", "灯塔\na tower with a light that gives warning of shoals to passing ships");
/**
 * Long enough to test wrapping and scrolling: the sentence of 52 characters is repeated twelve
 * times, which makes 624 after the first line.
 */
const LONG = answer(
  "v. 运行；运转；经营；管理；跑；奔跑；参加竞选；流淌；延伸 n. 跑步；一段时间；路线；旅程 adj. 流动的；连续的",
  `经营\n${"direct or control; projects, businesses, and so on. ".repeat(12)}`,
);

/** The card of a word in all its states, and the pieces it is made of. */
export function WordsPage() {
  const { locale } = useMobileCoreI18n();
  // Undefined means that no card is open. The modal stays mounted even then, so each prop taken
  // from the card needs a fallback.
  const [card, setCard] = useState<Card>();
  const [addStatus, setAddStatus] = useState<AddStatus>("idle");
  // Only the exact locale "en" gets the English answer; all others get the Chinese one.
  const answered = locale === "en" ? ENGLISH : CHINESE;
  // Built anew on each render, while an open card keeps the object it was opened with. A change of
  // locale shows only in cards opened afterwards.
  const cards: Record<string, Card> = {
    "Answer on its way": { word: "lighthouse", data: null, loading: true },
    Answered: { word: "lighthouse", data: answered },
    "Already learned": { word: "lighthouse", data: answered, known: true },
    "Long answer": { word: "run", data: LONG },
    "Long word": { word: "counterrevolutionaries", data: answered },
    "Not a word": { word: "xyzzy", data: { ...answered, is_word: false } },
    "No answer": { word: "lighthouse", data: null },
  };

  // Plays the adding of a word without a request: one second of "loading", then "added". It has no
  // way to fail.
  function add() {
    setAddStatus("loading");
    setTimeout(() => setAddStatus("added"), 1000);
  }

  return (
    <>
      <ExamplePage>
        <Examples title="Cards">
          {Object.entries(cards).map(([title, shown]) => (
            <AppButton
              key={title}
              title={title}
              variant="secondary"
              onPress={() => {
                // The status belongs to the page and not to a card, so without this reset the next
                // card would open as "added" after an earlier one was.
                setAddStatus("idle");
                setCard(shown);
              }}
            />
          ))}
        </Examples>
        <Examples title="Words in a text">
          <Text>
            <WordToken token="Tapped" isWord onPress={() => setCard(cards.Answered)} />
            <WordToken token=" " isWord={false} />
            <WordToken token="learning" isWord isLearning />
            <WordToken token=", " isWord={false} />
            <WordToken token="learned" isWord isMastered />
            <WordToken token=", " isWord={false} />
            <WordToken token="from another wordbook" isWord tintColor="#F59E0B" />
            <WordToken token="." isWord={false} />
          </Text>
        </Examples>
        <Examples title="Sounds">
          <PhoneticDisplay phonetics={{ us: "təˈmeɪtoʊ", uk: "təˈmɑːtəʊ" }} showToggle />
          <PhoneticDisplay phonetics={{ us: "təˈmeɪtoʊ", uk: "təˈmɑːtəʊ" }} large />
          <PhoneticDisplay phonetics={{ uk: "ˈlɒri" }} showToggle />
        </Examples>
        <Examples title="Definitions">
          <WordDefinition definition={"n. 银行；河岸\nv. 存钱"} />
          <WordDefinition definition="n. 银行；河岸 v. 存钱" emphasis compact />
          <WordDefinition definition="n. 灯塔" emphasis large centered />
        </Examples>
      </ExamplePage>
      <TranslationModal
        visible={card !== undefined}
        word={card?.word ?? ""}
        data={card?.data ?? null}
        loading={card?.loading ?? false}
        isAlreadyLearning={card?.known ?? false}
        addStatus={addStatus}
        onAdd={add}
        onRetry={() => {}}
        onClose={() => setCard(undefined)}
      />
    </>
  );
}
