import type { RecentIntent } from "@/routes";
import type { StreamingRequest } from "@/voice/transport";
import { recentSessionFetch } from "./recentSessionFetch";

test("only the start of a session tells what the learner wants to talk about", async () => {
  const bodies: unknown[] = [];
  let intent: RecentIntent | undefined;
  const fetch = recentSessionFetch(
    (_url, { body }) => {
      bodies.push(body);
      return Promise.reject(new Error("nobody answers"));
    },
    () => intent,
  );
  const body = '{"personaKey":"mei"}';
  const ask = (url: string, change: Partial<StreamingRequest> = {}) =>
    fetch(url, { method: "POST", headers: {}, body, ...change }).catch(() => {});
  await ask("https://server/sse/session");
  intent = { intent: "chat_recent", topicId: "t", drills: ["d"], openingMessage: "" };
  await ask("https://server/sse/session?space=1");
  await ask("https://server/sse/session", { method: "GET" });
  await ask("https://server/sse/text-turn");
  const extended = { personaKey: "mei", startIntent: "chat_recent", topicId: "t", startDrills: ["d"] };
  expect(bodies).toEqual([body, JSON.stringify(extended), body, body]);
});
