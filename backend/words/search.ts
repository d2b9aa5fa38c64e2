import type { FastifyInstance } from "fastify";
import { definitionOf, headwordOf } from "../dictionary/dictionary";
import { candidatesFor, expressionsOf } from "../dictionary/fromChinese";
import { phoneticsOf } from "../dictionary/phonetics";
import { suggestWords } from "../dictionary/similarWords";
import { levelOf } from "../dictionary/taughtWords";
import { numberOf } from "../dictionary/wordNumbers";
import { fields, text } from "../replies";
import { currentSpace } from "../settings/learningSpaces";
import type { World } from "../world";
import { findKnown, ownWords } from "./wordShelf";

/** The dictionary that learners search by themselves. */
export function searchArea(app: FastifyInstance, world: World) {
  app.get("/api/front/word/v1/suggest", (request) => {
    const account = world.signedIn(request);
    const { q = "", limit = "8" } = request.query as Record<string, string | undefined>;
    const typed = q.trim().toLowerCase();
    const { support_locale } = currentSpace(world, account);
    const known = ownWords(world, account);
    const found = typed ? suggestWords(typed, Number(limit)) : [];
    return {
      items: found.map(({ word, isSimilar }) => ({
        word,
        wordId: numberOf(word),
        matchType: isSimilar ? "fuzzy" : "prefix",
        userStatus: findKnown(known, word)?.status,
        cefrBand: levelOf(word),
        definition: definitionOf(word, support_locale).replaceAll("\n", " "),
      })),
    };
  });

  app.post("/api/front/word/v1/lookup", (request) => {
    const account = world.signedIn(request);
    const word = headwordOf(text(fields(request).query));
    if (!word) return { found: false };
    const known = findKnown(ownWords(world, account), word);
    const met = known?.encounters ?? [];
    return {
      found: true,
      word,
      wordId: numberOf(word),
      phonetics: phoneticsOf(word),
      cefrBand: levelOf(word),
      definition: definitionOf(word, currentSpace(world, account).support_locale),
      userWord: known
        ? {
            status: known.status,
            queryCount: met.reduce((sum, { count }) => sum + count, 0),
            appearanceCount: met.filter(({ context }) => context).length,
          }
        : null,
    };
  });

  app.post("/api/front/ai/v1/word/candidates", (request) => {
    world.signedIn(request);
    const items = candidatesFor(text(fields(request).query));
    return { isValid: items.length > 0, items };
  });

  app.post("/api/front/ai/v1/sentence/expressions", (request) => {
    world.signedIn(request);
    const items = expressionsOf(text(fields(request).sentence));
    return { isValid: items.length > 0, items };
  });
}
