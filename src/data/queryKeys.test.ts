import { QueryClient } from "@tanstack/react-query";
import { queryKeys } from "./queryKeys";

test.each([
  ["the profile reaches today", queryKeys.user.gamification(), queryKeys.user.today()],
  ["no filter reaches every filter", queryKeys.voice.sessions(), queryKeys.voice.sessions({ limit: 20 })],
  ["a family reaches every space", queryKeys.lexicons.all, queryKeys.lexicons.words(3, "learning", "", 7)],
])("a shorter key: %s", async (_name, shorter, longer) => {
  const client = new QueryClient();
  client.setQueryData(longer, "data");
  await client.invalidateQueries({ queryKey: shorter });
  expect(client.getQueryState(longer)?.isInvalidated).toBe(true);
  client.clear();
});
