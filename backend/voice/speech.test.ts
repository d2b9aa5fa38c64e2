import fastify from "fastify";
import { articleSentenceRanges, splitIntoSentences } from "@/features/articles/reading/sentences";
import { buildReadingTimeline } from "../../src/features/articles/reading/listening/timeline";
import { answerFailures } from "../replies";
import { World } from "../world";
import { speechArea } from "./speech";

function openSpeech() {
  const world = new World();
  const app = fastify();
  answerFailures(app);
  speechArea(app, world);
  const authorization = `Bearer ${world.issueToken(world.addAccount("email:mei@selvano.test", "Mei"))}`;
  const say = async (body: object, source = "word") => {
    const url = `/api/front/voice/tts/playback/${source}`;
    const { statusCode, body: answer } = await app.inject({
      method: "POST",
      url,
      headers: { authorization },
      payload: body,
    });
    return { statusCode, ...JSON.parse(answer) };
  };
  return { app, authorization, say };
}

test("a text is said once, as a sound of its length, with a mark at each word", async () => {
  const { app, say } = openSpeech();
  const text = "  Café “naïve”: it's 25 dollars.\nOpen the door!";
  const spoken = await say({ text, lang: "en" }, "reading");
  expect(await say({ text, lang: "en" }, "reading")).toEqual(spoken);
  expect((await say({ text, lang: "fr" })).cacheKey).not.toBe(spoken.cacheKey);

  const { rawPayload: sound, headers } = await app.inject(new URL(spoken.url).pathname);
  expect(headers["content-type"]).toBe("audio/wav");
  const loudest = Math.max(...new Int16Array(sound.buffer, sound.byteOffset + 44, (sound.length - 44) / 2));
  expect(loudest).toBeGreaterThan(5000);
  const lengthMs = (sound.length - 44) / 2 / (sound.readUInt32LE(24) / 1000);

  const marks: { t: number; b: number }[] = spoken.marks;
  const words = marks.map(({ b }) => /^[\p{L}\p{N}']+/u.exec(Buffer.from(text).subarray(b).toString())?.[0]);
  expect(words).toEqual(["Café", "naïve", "it's", "25", "dollars", "Open", "the", "door"]);
  const times = marks.map(({ t }) => t);
  expect(times).toEqual([...new Set(times)].sort((a, b) => a - b));
  expect(times.at(-1)).toBeLessThan(lengthMs);
});

test("short words are heard where they are said", async () => {
  const { say } = openSpeech();
  const { marks } = await say({ text: "You have come such a long way!", lang: "en" });
  const [long, way] = marks.slice(-2);
  expect(way.t - long.t).toBeGreaterThan(150);
});

test("a text can be heard from each of its sentences, also where something between them is not spoken", async () => {
  const { say } = openSpeech();
  const text = "Wait. She smiled.\n\n***\n\nThe café “Nord” is open.";
  const { marks } = await say({ text, lang: "en" }, "reading");
  const sentences = splitIntoSentences(text, "en", articleSentenceRanges(text));
  const { mode, anchors } = buildReadingTimeline(text, sentences, marks);
  expect([mode, anchors.length]).toEqual(["exact", 3]);
});

test("players get the part of a sound that they ask for", async () => {
  const { app, say } = openSpeech();
  const { url } = await say({ text: "你好", lang: "zh-CN" });
  const path = new URL(url).pathname;
  const whole = (await app.inject(path)).rawPayload;
  const size = whole.length;
  for (const [range, start, end] of [
    ["bytes=0-1", 0, 2],
    ["bytes=100-", 100, size],
    [`bytes=100-${size + 50}`, 100, size],
    ["bytes=-10", size - 10, size],
  ] as const) {
    const { statusCode, headers, rawPayload } = await app.inject({ url: path, headers: { range } });
    expect(statusCode).toBe(206);
    expect(headers["content-range"]).toBe(`bytes ${start}-${end - 1}/${size}`);
    expect(rawPayload.equals(whole.subarray(start, end))).toBe(true);
  }
  expect((await app.inject({ url: path, headers: { range: `bytes=${size}-` } })).statusCode).toBe(416);
});

test("what cannot be said is refused, and nothing is said to strangers", async () => {
  const { app, say } = openSpeech();
  expect(await say({ text: "hi", lang: "xx" })).toMatchObject({
    statusCode: 400,
    message: "There is no voice for this language.",
  });
  expect((await say({ text: " " })).statusCode).toBe(400);
  const payload = { texts: ["hi"] };
  expect(
    (await app.inject({ method: "POST", url: "/api/front/voice/tts/prefetch", payload })).statusCode,
  ).toBe(401);
});
