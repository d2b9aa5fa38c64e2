import type { Round } from "@/features/talk/conversation/round";
import { getRoundPlaybackKey, getRoundStableKey, getRoundTailKey } from "./roundKeys";

test.each<[Partial<Round>, string, string, string]>([
  [{ localId: "a", id: 7 }, "practice-round-local-a", "practice-round-local-a", "local-a"],
  [{ id: 0, turnId: "t" }, "practice-round-0", "practice-round-0", "0"],
  [{ turnId: "t", streamId: "s" }, "practice-round-turn-t", "practice-round-turn-t", "turn-t"],
  [{ streamId: "s", sessionId: "x" }, "practice-round-stream-s", "practice-round-stream-s", "stream-s"],
  [{ sessionId: "x" }, "practice-round-x-2-5", "practice-round-x-2", "x-t2"],
  [{}, "practice-round-idx-5", "", "s-t2"],
])("%j", (ids, stable, tail, playback) => {
  const round = { userText: "", aiText: "", turn: 2, ...ids };
  expect([getRoundStableKey(round, 5), getRoundTailKey(round), getRoundPlaybackKey(round)]).toEqual([
    stable,
    tail,
    playback,
  ]);
});
