/*
 * Runs getLeaderboardData against a scripted server to check what is sent, how gaps in the answer
 * are filled and which answers are refused.
 */
import { type ScriptedAnswer, scriptServer } from "@/data/scriptedServer";
import { getLeaderboardData } from "./api";

// Keeps logs and warnings out of the test output.
beforeEach(() => {
  for (const method of ["log", "warn"] as const) jest.spyOn(console, method).mockImplementation(() => {});
});

/**
 * Code 0 gets the data through acceptedData, so each test writes only the payload.
 */
const inEnvelope = (data: unknown): ScriptedAnswer => ({ data: { code: 0, message: "", data } });

test("only the rankings that there are can be asked for", async () => {
  const sent = scriptServer(() => inEnvelope({}));
  await getLeaderboardData("Weekly_XP");
  await expect(getLeaderboardData("tea")).rejects.toThrow("Invalid leaderboard category");
  // A single query shows that "tea" was refused before any request, and that the category is sent
  // in lower case.
  expect(sent.map(({ query }) => query)).toEqual([{ category: "weekly_xp" }]);
});

test("a ranking shows everybody with a name and a title", async () => {
  scriptServer(() =>
    inEnvelope({ entries: [{ user_id: 1, current_level: 7 }, null], invite_chase: { inviter: null } }),
  );
  // The null entry is dropped, and a null inviter is left out.
  const { entries, inviteChase } = await getLeaderboardData();
  expect(entries).toMatchObject([{ userId: "1", name: "User", currentTitleName: "Level 7", rank: 0 }]);
  expect(inviteChase).toEqual({});
  scriptServer(() => inEnvelope([]));
  await expect(getLeaderboardData()).rejects.toThrow("Invalid leaderboard response");
});
