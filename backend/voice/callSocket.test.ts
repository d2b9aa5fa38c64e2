import type { AddressInfo } from "node:net";
import { WebSocket } from "ws";
import { DEMO_EMAIL, NEWCOMER_EMAIL } from "../seed";
import { openBackend } from "../testClient";
import { synthesize } from "./speechVoice";

test("in a call the tutor greets, can be interrupted, and hears when the learner has finished", async () => {
  // Said in time, before the tutor fills the silence.
  const { samples } = await synthesize("It was good, but I'm tired.", "en", { name: "slt" });
  const sound = Buffer.concat([samples, Buffer.alloc(32_000)]);
  const { app, ask, signIn } = openBackend();
  await app.listen({ port: 0 });
  const token = await signIn(NEWCOMER_EMAIL);
  const session = await ask("POST", "/api/front/voice/session", { token, body: { personaKey: "jasmine" } });
  const { port } = app.server.address() as AddressInfo;
  const socket = new WebSocket(`ws://localhost:${port}/api/front/voice/ws?vt=${session.body.token}`);
  const news: { type: string; final?: boolean; text?: string; turnId?: string }[] = [];
  let look = () => {};
  socket.on("message", (data, isBinary) => {
    const { type, data: sent } = isBinary ? { type: "frame", data: {} } : JSON.parse(String(data));
    news.push({ ...sent, ...sent.d, type: sent.t ?? type });
    look();
  });
  const until = (type: string, isWanted = (_one: (typeof news)[number]) => true) =>
    new Promise<(typeof news)[number]>((resolve) => {
      look = () => {
        const at = news.findIndex((one) => one.type === type && isWanted(one));
        if (at >= 0) resolve(news.splice(0, at + 1).at(-1) as (typeof news)[number]);
      };
      look();
    });
  const say = (type: string, data: object) => socket.send(JSON.stringify({ type, data }));
  await new Promise((resolve) => socket.on("open", resolve));

  say("client-ready", { protocolVersion: "1.4.0", scene: "free_talk" });
  await until("bot-ready");
  const { turnId } = await until("turn-started");
  await until("frame");
  await ask("POST", "/control/calls", { body: { at: "interrupt", refuse: true } });
  say("client-message", { t: "interrupt" });
  expect(await until("interrupt-rejected")).toMatchObject({ turnId });
  say("client-message", { t: "interrupt" });
  expect(await until("interrupted")).toMatchObject({ turnId });

  for (let at = 0; at < sound.length; at += 3200) socket.send(sound.subarray(at, at + 3200));
  const answer = await until("turn-started");
  const heard = await until("user-transcription", ({ final }) => final === true);
  expect(heard).toMatchObject({ text: "It was good but I'm tired", turnId: answer.turnId });
  expect((await until("bot-llm-text")).text).toContain("sounds like a lot");
  // The greeting was broken off after the answer to it had begun.
  const { list } = (await ask("GET", "/api/front/voice/history?personaKey=jasmine", { token })).body;
  expect(list.map(({ userText }: { userText: string }) => userText)).toEqual([
    "",
    "It was good but I'm tired",
  ]);
  socket.close();
  await app.close();
});

test.each([
  ["zh-CN", "和 Maureen 的两个星期"],
  ["zh-TW", "和 Maureen 的兩個星期"],
])("a call shows the lesson's plan in the language that the learner reads: %s", async (uiLocale, title) => {
  const { app, ask, signIn } = openBackend();
  await app.listen({ port: 0 });
  const token = await signIn(DEMO_EMAIL);
  const headers = { "x-corvane-ui-locale": uiLocale };
  const body = { personaKey: "jasmine" };
  const session = await ask("POST", "/api/front/voice/session", { token, headers, body });
  const { port } = app.server.address() as AddressInfo;
  const socket = new WebSocket(`ws://localhost:${port}/api/front/voice/ws?vt=${session.body.token}`);
  socket.on("open", () =>
    socket.send(JSON.stringify({ type: "client-ready", data: { protocolVersion: "1.4.0" } })),
  );
  const card = await new Promise<string>((resolve) =>
    socket.on("message", (data, isBinary) => {
      if (!isBinary && String(data).includes('"card":"plan"')) resolve(String(data));
    }),
  );
  expect(JSON.parse(card).data.d.data.plan.title).toBe(title);
  socket.close();
  await app.close();
});

test("who comes back before the lost connection is known hears again what the tutor was saying", async () => {
  const { app, ask, signIn } = openBackend();
  await app.listen({ port: 0 });
  const token = await signIn(DEMO_EMAIL);
  const session = await ask("POST", "/api/front/voice/session", { token, body: { personaKey: "jasmine" } });
  const { port } = app.server.address() as AddressInfo;
  const sockets: WebSocket[] = [];
  const hearsTutor = () =>
    new Promise<string>((resolve) => {
      const socket = new WebSocket(`ws://localhost:${port}/api/front/voice/ws?vt=${session.body.token}`);
      sockets.push(socket);
      socket.on("open", () => socket.send(JSON.stringify({ type: "client-ready", data: {} })));
      socket.on("message", (data, isBinary) => {
        const { type, data: sent } = isBinary ? { type: "frame" } : JSON.parse(String(data));
        if (type === "bot-llm-text") resolve(sent.text);
      });
    });
  const first = await hearsTutor();
  expect(await hearsTutor()).toBe(first);
  for (const socket of sockets) socket.close();
  await app.close();
});

test("a ticket opens the plan's events once", async () => {
  const { app, ask, signIn } = openBackend();
  await app.listen({ port: 0 });
  const token = await signIn(DEMO_EMAIL);
  const { ticket } = (
    await ask("POST", "/api/front/voice/events/ticket", { token, body: { personaKey: "jasmine" } })
  ).body;
  const { port } = app.server.address() as AddressInfo;
  const listen = () =>
    new Promise<string>((resolve) => {
      const socket = new WebSocket(`ws://localhost:${port}/api/front/voice/events/ws?ticket=${ticket}`);
      socket.on("message", (data) => resolve(String(data)));
      socket.on("error", ({ message }) => resolve(message));
    });
  expect(JSON.parse(await listen()).data).toMatchObject({
    t: "plan-updated",
    d: {
      card: "plan",
      personaKey: "jasmine",
      data: { lessonProgress: { current: 2 } },
      change: { kind: "snapshot" },
    },
  });
  expect(await listen()).toContain("401");
  await app.close();
});
