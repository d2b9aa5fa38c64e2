/*
 * Serves the speaking browser: its shows, their episodes, the expressions to practise and the
 * cover pictures. The only state is a list of episode ids for each account, filled from the seeded
 * past and by fetching expressions. The list of shows counts its finished units from these ids.
 * Expressions come with Chinese where the learner has translations, and otherwise with another
 * English wording in its place.
 */
import { existsSync, readFileSync } from "node:fs";
import { join } from "node:path";
import type { FastifyInstance } from "fastify";
import { readPast } from "../past";
import { origin } from "../replies";
import { type Account, part, type World } from "../world";
import { type Episode, findEpisode, findShow, hasTranslations, shelves, titled } from "./corpus";

const COVERS = join(__dirname, "../content/shows/covers");

/** The episodes whose expressions an account has opened. Nothing tells which of them it has practised. */
const openedBy = (account: Account) =>
  part<{ episodes: number[] }>(account, "speaking", () => ({ episodes: [] }));

export function seedShowSpeaking(account: Account) {
  openedBy(account).episodes.push(...readPast("mei").spokenEpisodes);
}

const expressionCount = ({ expressions = [] }: Episode) => expressions.length;

export function speakingShowsArea(app: FastifyInstance, world: World) {
  app.get("/api/front/speaking/v1/shows", (request) => {
    const opened = openedBy(world.signedIn(request)).episodes;
    const { categories, shows } = shelves(request).speaking;
    return {
      categories,
      shows: shows.map((listed) => {
        // A slug on the shelf without content would refuse the whole list, as findShow throws for
        // it.
        const show = findShow(listed.slug);
        return {
          ...listed,
          title: titled(request, show),
          coverUrl: `${origin(request)}/covers/shows/${show.slug}.svg`,
          layout: "episodes",
          total: show.episodes.reduce((total, episode) => total + expressionCount(episode), 0),
          doneUnits: show.episodes.filter(({ id }) => opened.includes(id)).length,
          totalUnits: show.episodes.length,
        };
      }),
    };
  });

  app.get("/api/front/speaking/v1/shows/:slug/episodes", (request) => {
    world.signedIn(request);
    const { episodes } = findShow((request.params as { slug: string }).slug);
    return {
      episodes: episodes.map((episode) => ({
        id: episode.id,
        code: episode.code ?? episode.section,
        season: episode.season,
        title: titled(request, episode),
        expressionCount: expressionCount(episode),
      })),
    };
  });

  app.get("/api/front/speaking/v1/episodes/:id/expressions", (request) => {
    const account = world.signedIn(request);
    const { id, expressions = [] } = findEpisode(request);
    const opened = openedBy(account).episodes;
    // The GET changes state: the episode counts as done from here on, whatever the learner does
    // with it. The check keeps each id from being added here twice.
    if (!opened.includes(id)) opened.push(id);
    if (hasTranslations(world, account, request)) return { expressions };
    // Another way to say it leads to the expression as well as a translation does.
    const inEnglish = expressions.map((one) => {
      // The first alternative becomes the meaning and the others stay alternatives: ["a", "b"]
      // gives the meaning "a" and alts ["b"]. With no alternatives, the expression itself is its
      // meaning.
      const [meaning = one.en, ...alts] = one.alts;
      // A new object each time, because the expressions belong to the shared content and must stay
      // as they are for other learners.
      return { ...one, zh: meaning, prompt: meaning, alts };
    });
    return { expressions: inEnglish };
  });

  app.get("/covers/shows/:file", (request, reply) => {
    const { file } = request.params as { file: string };
    const path = join(COVERS, file);
    // A name is lowercase letters, digits and hyphens before .svg, with no slash or further dot,
    // so the path cannot leave the covers folder. The pattern is tested before the disk is asked.
    if (!/^[a-z0-9-]+\.svg$/.test(file) || !existsSync(path)) return reply.callNotFound();
    // Browsers may keep a cover for an hour, so a changed picture can take that long to appear.
    return reply.type("image/svg+xml").header("cache-control", "max-age=3600").send(readFileSync(path));
  });
}
