/*
 * Serves the reading browser: its shows, their episodes, the text of an episode and the words to
 * learn in it. Each answer joins the shared show content with what one account has done, namely
 * its places, its plan and the words it has kept. Saving a place is the one route here that
 * writes; it may also earn a reward, and the counts in the lists follow from the places it leaves.
 * Which words are new is worked out at each request, so a kept word leaves the lexicons without
 * further bookkeeping.
 */
import type { FastifyInstance, FastifyRequest } from "fastify";
import { pageCountOf, pagesTurnedOf } from "@/features/stories/dramaReading/pages";
import { actOnce } from "../actOnce";
import { pastOf, readPast } from "../past";
import { earn } from "../progress/day";
import { fields, Refusal } from "../replies";
import { findKnown, type KnownWord, knownWords } from "../words/wordShelf";
import type { Account, World } from "../world";
import {
  type Episode,
  type EpisodeWord,
  findEpisode,
  findShow,
  hasTranslations,
  lookUpEpisode,
  type Show,
  shelves,
  titled,
} from "./corpus";
import { type Place, readingOf } from "./readingPlan";

/**
 * Turns the status in the wordbook into the one that the reader shows. Only familiar changes its
 * name, to known.
 */
const STATUSES = { learning: "learning", mastered: "mastered", familiar: "known" };

export function readingShowsArea(app: FastifyInstance, world: World) {
  app.get("/api/front/reading/v1/shows", (request) => {
    const { places, plan } = readingOf(world.signedIn(request));
    const { categories, shows } = shelves(request).reading;
    return {
      categories,
      shows: shows.map(({ slug, kind }) => {
        // Every slug on the shelf needs its content, since findShow refuses a missing one and the
        // whole list would fail with it. The episodes are split off so that the rest can go to
        // titled.
        const { episodes, ...show } = findShow(slug);
        // Adds up a count over the show's episodes. It serves both the pages read and the pages in
        // total, so the two are measured in the same way.
        const pages = (count: (episode: Episode) => number) =>
          episodes.reduce((sum, one) => sum + count(one), 0);
        return {
          corpusSlug: slug,
          title: titled(request, show),
          kind,
          episodeCount: episodes.length,
          readUnits: episodes.filter(({ id }) => places[id]?.status === "read").length,
          inReadingPlan: plan.includes(slug),
          readPages: pages((episode) => pagesRead(episode, places[episode.id])),
          totalPages: pages(({ format, lineCount }) => pageCountOf(format, lineCount)),
        };
      }),
    };
  });

  app.get("/api/front/reading/v1/shows/:slug/episodes", (request) => {
    const { places } = readingOf(world.signedIn(request));
    return {
      episodes: askedShow(request).episodes.map((episode) => ({
        id: episode.id,
        section: episode.section,
        season: episode.season,
        episodeNo: episode.episodeNo,
        title: titled(request, episode),
        format: episode.format,
        lineCount: episode.lineCount,
        status: places[episode.id]?.status ?? "unread",
        lastLineIndex: places[episode.id]?.lastLineIndex,
      })),
    };
  });

  app.get("/api/front/reading/v1/shows/:slug/vocab-overview", (request) => {
    const account = world.signedIn(request);
    const known = knownWords(world, account);
    const { episodes } = askedShow(request);
    const { lexicons } = shelves(request).reading;
    // Each lexicon gets its count for the whole show, and counts holds the same by lexicon code
    // and episode id. Nothing merges duplicates: a word listed in two episodes adds two to the
    // show's count and one to each episode.
    return {
      lexicons: lexicons.map((lexicon) => ({
        ...lexicon,
        wordCount: newWords(episodes, lexicon.code, known).length,
      })),
      counts: Object.fromEntries(
        lexicons.map(({ code }) => [
          code,
          Object.fromEntries(episodes.map((one) => [one.id, newWords([one], code, known).length])),
        ]),
      ),
    };
  });

  app.get("/api/front/reading/v1/episodes/:id", (request) => {
    const account = world.signedIn(request);
    // The defaults let a dialogue answer with an empty body and prose with empty lines, so the app
    // finds both fields either way.
    const { lines = [], body = "", bodyTranslation, vocab } = findEpisode(request);
    const isTranslated = hasTranslations(world, account, request);
    const known = knownWords(world, account);
    return {
      lines: isTranslated ? lines : lines.map(({ speaker, text }) => ({ speaker, text })),
      body,
      bodyTranslation: isTranslated ? bodyTranslation : undefined,
      vocab: vocab.map((word) => {
        // Passing the word through explained keeps the meanings in step with the vocab route,
        // whether translations are shown or not.
        const { general, examples, phonetics } = explained(word, isTranslated);
        // Here known words stay in the list and carry their status, unlike in the lexicons, which
        // leave them out. An unknown word has no status.
        const status = knownAs(word, known)?.status;
        return {
          word: word.word,
          phonetic: phonetics.us,
          pos: word.pos,
          general,
          context: examples[0]?.contextMeaning,
          status: status && STATUSES[status],
        };
      }),
    };
  });

  app.put("/api/front/reading/v1/episodes/:id/progress", (request) => {
    const account = world.signedIn(request);
    const { id, lineCount } = findEpisode(request);
    const { status, lastLineIndex } = fields(request);
    // The check stands before actOnce, so a malformed place is refused before anything is kept. An
    // integer outside the episode is not refused but moved into range below.
    if ((status !== "in_progress" && status !== "read") || !Number.isInteger(lastLineIndex)) {
      throw new Refusal("Your place could not be kept.", "阅读进度没能保存。");
    }
    // Sent once more, from another page of the browser, an older place must not take that of a newer one.
    return actOnce(request, account, () => {
      const { places } = readingOf(account);
      // Must be read before the place is replaced. Places from the seeded past have the status
      // "read" but no wasRead, so both are asked.
      const wasRead = places[id]?.wasRead || places[id]?.status === "read";
      // In an episode of 40 lines, index 99 is kept as 39 and index -3 as 0. Carrying wasRead
      // along keeps the first reading on record when the learner turns back and the status returns
      // to in_progress.
      places[id] = {
        status,
        lastLineIndex: Math.min(lineCount - 1, Math.max(0, Number(lastLineIndex))),
        at: new Date(world.now()).toISOString(),
        wasRead,
      };
      // Only the first arrival at the end earns. Going from read to in_progress and to read again
      // finds wasRead set and adds nothing.
      if (status === "read" && !wasRead) {
        earn(world, account, "gam_article_read_done", { of: `episode-${id}` });
      }
      return {};
    });
  });

  app.get("/api/front/reading/v1/episodes/:id/lexicons", (request) => {
    const known = knownWords(world, world.signedIn(request));
    const episode = findEpisode(request);
    const lexicons = shelves(request).reading.lexicons.map((lexicon) => ({
      ...lexicon,
      wordCount: newWords([episode], lexicon.code, known).length,
    }));
    // A lexicon with no new word left in this episode is not offered.
    return { lexicons: lexicons.filter(({ wordCount }) => wordCount > 0) };
  });

  app.get("/api/front/reading/v1/episodes/:id/vocab", (request) => {
    const account = world.signedIn(request);
    const { lexicon = "" } = request.query as { lexicon?: string };
    const isTranslated = hasTranslations(world, account, request);
    const words = newWords([findEpisode(request)], lexicon, knownWords(world, account));
    return { vocab: words.map((word) => explained(word, isTranslated)) };
  });
}

/** The episode that an account has opened last, and when. */
export function latestEpisode(account: Account) {
  const places = Object.entries(readingOf(account).places);
  // Times in ISO form sort as text in the order of time, so the newest comes first. An account
  // without places leaves id undefined, which matches no episode, and the function gives
  // undefined.
  const [id, { at = "" } = {}] =
    places.toSorted(([, one], [, other]) => other.at.localeCompare(one.at))[0] ?? [];
  const found = lookUpEpisode(id);
  return found && { ...found, at };
}

const askedShow = (request: FastifyRequest): Show => findShow((request.params as { slug: string }).slug);

function pagesRead({ format, lineCount }: Episode, place: Place | undefined): number {
  if (!place) return 0;
  // A finished episode counts with all its pages, wherever the last line stands. Turning back to
  // in_progress makes the page count follow the last line again.
  return place.status === "read"
    ? pageCountOf(format, lineCount)
    : pagesTurnedOf(format, lineCount, place.lastLineIndex);
}

/**
 * The dictionary form is tried first, because that is how the wordbook may hold it: for "shone"
 * with the base "shine", a kept "shine" is found. Without a base, the word itself is asked for.
 */
const knownAs = ({ word, base = word }: EpisodeWord, known: KnownWord[]) =>
  findKnown(known, base) ?? findKnown(known, word);

/** Lexicons list what is new: a word that the learner has kept meanwhile stands in the wordbook. */
const newWords = (episodes: Episode[], lexicon: string, known: KnownWord[]): EpisodeWord[] =>
  episodes.flatMap(({ vocab }) => vocab.filter((word) => word.lexicon === lexicon && !knownAs(word, known)));

/**
 * Both forms have the same fields, so the app needs no second way to show them. Without Chinese,
 * the meaning in each example is emptied, the sentence's translation is dropped, and the first
 * example's English meaning serves as the general one. With Chinese, only the English meaning is
 * left out.
 */
function explained({ word, phonetics, general, examples }: EpisodeWord, inChinese: boolean) {
  if (inChinese) {
    const inLines = examples.map(({ contextMeaningEn: _, ...example }) => example);
    return { word, phonetics, general, examples: inLines };
  }
  const inLines = examples.map(({ sentence, lineIndex }) => ({ sentence, lineIndex, contextMeaning: "" }));
  return { word, phonetics, general: examples[0]?.contextMeaningEn ?? "", examples: inLines };
}

/** What an account has read before: the content tells where it stopped. */
export function seedShowReading(world: World, account: Account) {
  const { at } = pastOf(world, account);
  const { episodes, showPlan } = readPast("reading");
  const reading = readingOf(account);
  // Appends to what is there, so a second run for the same account would list the planned shows
  // twice. Places are set by episode id and would merely be replaced.
  reading.plan.push(...showPlan);
  for (const { episodeId, status, lastLineIndex, ...when } of episodes) {
    reading.places[episodeId] = { status, lastLineIndex, at: at(when) };
  }
}
