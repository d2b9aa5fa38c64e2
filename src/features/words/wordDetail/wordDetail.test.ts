/*
 * Checks the pure readers behind the word page: how encounters are split and counted, and how
 * loosely shaped entries become examples, ids and a word.
 */
import { readWordEncounter } from "@/features/words/types";
import { parseExamples, readDetailWord, resolveWordId } from "./detailWord";
import { splitEncounters } from "./encounters";

const met = (one: object) => readWordEncounter({ created_at: "2026-12-01T10:00:00Z", ...one });

test("look-ups are counted apart from sentences, the same one only once", () => {
  const { contextual, lookup } = splitEncounters(
    [
      met({ context: "A ferry came." }),
      met({ context: " ", title: "Tides", encounter_count: 3 }),
      met({ source_kind: "dictionary" }),
      met({ source_kind: "dictionary", created_at: "2026-12-05T10:00:00Z" }),
      // It does not say that an article was read on that day.
      met({ title: "Dunes", source_kind: "show", created_at: "2026-12-05T10:00:00Z" }),
    ],
    "In app",
  );
  expect(contextual).toHaveLength(1);
  // Tides gives 3, the look-up of 5 December 1 and Dunes 1, which makes 5. The dictionary record
  // of 1 December is dropped, as Tides was read that day. The two later titles share a time and
  // keep the order in which they were met.
  expect(lookup).toMatchObject({ count: 5, sources: ["In app", "Dunes", "Tides"], extraSources: 0 });
});

test("an entry is read whatever it holds", () => {
  expect(parseExamples('[null, 3, "A fog.", {"sentence":"B"}]').map(({ sentence }) => sentence)).toEqual([
    "A fog.",
    "B",
  ]);
  expect(parseExamples("Just fog.")[0]?.sentence).toBe("Just fog.");
  // `word_id` wins over `id`, text is trimmed and read as a number, unreadable text gives null and
  // a missing id 0.
  expect([{ word_id: 7, id: 3 }, { id: " 12 " }, { id: "x" }, {}].map(resolveWordId)).toEqual([
    7,
    12,
    null,
    0,
  ]);
  const own = { lexiconId: 1, lexiconCode: "my-default", word: { word: "fog", id: 9 } };
  expect(readDetailWord(own)).toMatchObject({ lexiconId: 0, isListed: false, userWordId: 9 });
  expect(readDetailWord({ ...own, lexiconCode: "travel" }).isListed).toBe(true);
});
