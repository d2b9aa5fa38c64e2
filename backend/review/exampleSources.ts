import type { FastifyInstance, FastifyRequest } from "fastify";
import { ALBUMS, type Names } from "../articles/catalogue";
import { fields, Refusal, readsChinese } from "../replies";
import { currentSpace } from "../settings/learningSpaces";
import { type Lexicon, lexiconsOf, MY_WORDS } from "../words/lexiconShelf";
import { type Account, part, type World } from "../world";

/** Where the sentences on the cards of a wordbook come from. */
interface ExamplePreferences {
  mode: "ai_first" | "corpus_first";
  showsDedicated: boolean;
  /** of the albums, the favourite first */
  order: string[];
}

const SOURCES = ["stories", "daily", "travel", "science", "history", "culture"];
const DEDICATED: Record<string, Names> = {
  memory: ["Sentences to remember", "巧记例句"],
  dictionary: ["Dictionary", "词典例句"],
};

export function exampleSourcesArea(app: FastifyInstance, world: World) {
  function findLexicon(account: Account, id: unknown): Lexicon {
    const lexicon = lexiconsOf(world, account).all.find((one) => one.id === Number(id));
    if (!lexicon) throw new Refusal("This wordbook no longer exists.", "这个词书已不存在。", { status: 404 });
    return lexicon;
  }

  const named = (request: FastifyRequest, names: Record<string, Names>, keys: string[], order: string[]) =>
    keys.map((key, place) => ({
      sourceName: key,
      displayName: names[key]?.[readsChinese(request) ? 1 : 0],
      platformOrder: place + 1,
      userRank: order.indexOf(key) + 1,
    }));

  app.get("/api/front/review/v1/example-sources", (request) => {
    const account = world.signedIn(request);
    const { lexiconId = MY_WORDS } = request.query as { lexiconId?: string };
    const { id, name } = findLexicon(account, lexiconId);
    const { mode, showsDedicated, order } = preferencesOf(world, account, id);
    return {
      lexiconId: id,
      lexiconName: readsChinese(request) ? name.chinese : name.english,
      mode,
      showDedicatedExamples: showsDedicated,
      dedicatedSources: named(request, DEDICATED, Object.keys(DEDICATED), []),
      sources: named(request, ALBUMS, SOURCES, order).sort((a, b) => a.userRank - b.userRank),
    };
  });

  app.put("/api/front/review/v1/example-sources", (request) => {
    const account = world.signedIn(request);
    const { lexiconId, mode, showDedicatedExamples, order } = fields(request);
    const preferences = preferencesOf(world, account, findLexicon(account, lexiconId).id);
    if (mode === "ai_first" || mode === "corpus_first") preferences.mode = mode;
    if (typeof showDedicatedExamples === "boolean") preferences.showsDedicated = showDedicatedExamples;
    if (Array.isArray(order)) {
      const known = order.filter((key) => SOURCES.includes(key));
      preferences.order = [...new Set([...known, ...preferences.order])];
    }
    return {};
  });
}

function preferencesOf(world: World, account: Account, lexiconId: number): ExamplePreferences {
  const all = part<Record<string, ExamplePreferences>>(account, "exampleSources", () => ({}));
  const key = `${currentSpace(world, account).id}/${lexiconId}`;
  all[key] ??= { mode: "ai_first", showsDedicated: true, order: SOURCES };
  return all[key];
}

/** The sources in the order in which the cards of a wordbook take their sentences from them; none: as they come. */
export function exampleOrder(world: World, account: Account, lexiconId: number): string[] {
  const { mode, showsDedicated, order } = preferencesOf(world, account, lexiconId);
  if (mode === "ai_first") return [];
  return [...(showsDedicated ? Object.keys(DEDICATED) : []), ...order];
}
