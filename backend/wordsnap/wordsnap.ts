import { existsSync, readFileSync } from "node:fs";
import { join } from "node:path";
import type { FastifyInstance, FastifyRequest } from "fastify";
import { fields, origin, Refusal } from "../replies";
import { currentSpace } from "../settings/learningSpaces";
import { getReadyToHear } from "../voice/hearing";
import type { Account, World } from "../world";
import { allPacks, DIFFICULTIES, type Pack, wordsFor } from "./packs";
import { addRound, bestScore, lastScore } from "./rounds";

const PICTURES = join(__dirname, "../content/wordsnap");

type AboutPack = FastifyRequest<{ Params: { slug: string }; Querystring: { difficulty?: string } }>;

/** The game in which one sees a picture and says the word. */
export function wordsnapArea(app: FastifyInstance, world: World) {
  function learnerOf(request: FastifyRequest) {
    const account = world.signedIn(request);
    const space = currentSpace(world, account);
    const packs = allPacks().filter((pack) => pack.learningLanguage === space.learning_language);
    return { account, space, packs, isChinese: space.support_locale.startsWith("zh") };
  }

  function findPack(request: AboutPack) {
    const learner = learnerOf(request);
    const pack = learner.packs.find(({ slug }) => slug === request.params.slug);
    if (!pack)
      throw new Refusal("This scene is not there any more.", "这个场景已经下架了。", { status: 404 });
    return { ...learner, pack };
  }

  const pictureUrl = (request: FastifyRequest, path: string) => `${origin(request)}/wordsnap/${path}`;

  function describe(pack: Pack, account: Account, isChinese: boolean) {
    const { packId, versionId, slug, learningLanguage, difficulties, random, estimatedSeconds } = pack;
    const withBest = (option: Pack["random"]) => ({
      ...option,
      progress: bestScore(account, pack, option.difficulty),
    });
    return {
      packId,
      versionId,
      slug,
      learningLanguage,
      title: isChinese ? pack.titleZh : pack.title,
      subtitle: isChinese ? pack.subtitleZh : pack.subtitle,
      estimatedSeconds,
      difficulties: difficulties.map(withBest),
      random: withBest(random),
    };
  }

  app.get("/api/front/wordsnap/v1/packs", (request) => {
    const { account, space, packs, isChinese } = learnerOf(request);
    return {
      learningSpaceId: space.id,
      learningLanguage: space.learning_language,
      supportLocale: space.support_locale,
      packs: packs.map((pack) => ({
        ...describe(pack, account, isChinese),
        itemCount: pack.itemCount,
        preview: pack.preview.map((path) => pictureUrl(request, path)),
        progress: lastScore(account, pack),
      })),
    };
  });

  app.get("/api/front/wordsnap/v1/packs/:slug", (request: AboutPack) => {
    const { account, space, pack, isChinese } = findPack(request);
    const { difficulty = "" } = request.query;
    if (difficulty && !DIFFICULTIES.includes(difficulty)) {
      throw new Refusal("There is no such difficulty.", "没有这个难度。");
    }
    if (difficulty) getReadyToHear();
    const words = wordsFor(pack, difficulty);
    const option = [...pack.difficulties, pack.random].find((one) => one.difficulty === difficulty);
    return {
      ...describe(pack, account, isChinese),
      learningSpaceId: space.id,
      difficulty,
      availableCount: words.length,
      roundSize: (option ?? pack.random).roundSize,
      items: words.map(({ itemKey, visualType, visualValue, hint, hintEn, answers }) => ({
        itemKey,
        visualType,
        visualValue: visualType === "image" ? pictureUrl(request, visualValue) : visualValue,
        hint: isChinese ? hint : hintEn,
        answers,
      })),
    };
  });

  app.post("/api/front/wordsnap/v1/packs/:slug/progress", (request: AboutPack) => {
    const { account, pack } = findPack(request);
    addRound(account, pack, fields(request));
    return { progress: lastScore(account, pack) };
  });

  app.get("/wordsnap/*", (request, reply) => {
    const { "*": path } = request.params as { "*": string };
    const isPicture = /^(covers|pictures\/[a-z]+)\/[a-z-]+\.svg$/.test(path);
    if (!isPicture || !existsSync(join(PICTURES, path))) return reply.callNotFound();
    const picture = readFileSync(join(PICTURES, path));
    return reply.type("image/svg+xml").header("cache-control", "max-age=3600").send(picture);
  });
}
