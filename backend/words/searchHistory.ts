import type { FastifyInstance } from "fastify";
import { historyGroupOfIntent, type SearchIntent } from "@/features/words/search/intent";
import { readPast } from "../past";
import { text } from "../replies";
import { currentSpace } from "../settings/learningSpaces";
import { type Account, part, type World } from "../world";

interface Search {
  id: number;
  query: string;
  intent: SearchIntent;
}

const KEPT = 200;

/** What the learner has searched in the current learning space, the latest first. */
function searchesOf(world: World, account: Account) {
  const spaces = part<Record<number, Search[]>>(account, "searches", () => ({}));
  const { id } = currentSpace(world, account);
  spaces[id] ??= [];
  return {
    list: spaces[id],
    keep(list: Search[]) {
      spaces[id] = list.slice(0, KEPT);
    },
  };
}

export function rememberSearch(world: World, account: Account, query: string, intent: SearchIntent) {
  if (!query) return;
  const { list, keep } = searchesOf(world, account);
  const others = list.filter((one) => one.query !== query || one.intent !== intent);
  keep([{ id: world.nextId(), query, intent }, ...others]);
}

export function seedSearches(world: World, account: Account) {
  const { searched }: { searched: Search[] } = readPast("reading");
  for (const { query, intent } of searched) rememberSearch(world, account, query, intent);
}

export function searchHistoryArea(app: FastifyInstance, world: World) {
  app.get("/api/front/word/v1/search-history", (request) => {
    const { list } = searchesOf(world, world.signedIn(request));
    const { group = "", limit = "20" } = request.query as Record<string, string | undefined>;
    const wanted = list.filter(({ intent }) => !group || historyGroupOfIntent(intent) === group);
    return { items: wanted.slice(0, Number(limit)) };
  });

  app.delete("/api/front/word/v1/search-history", (request, reply) => {
    const { list, keep } = searchesOf(world, world.signedIn(request));
    const group = text((request.query as Record<string, unknown>).group);
    keep(list.filter(({ intent }) => group && historyGroupOfIntent(intent) !== group));
    return reply.status(204).send();
  });

  app.delete("/api/front/word/v1/search-history/:id", (request, reply) => {
    const { list, keep } = searchesOf(world, world.signedIn(request));
    const { id } = request.params as { id: string };
    keep(list.filter((one) => one.id !== Number(id)));
    return reply.status(204).send();
  });
}
