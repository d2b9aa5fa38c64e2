/*
 * Runs the tutor mutations against a scripted server and looks at what they leave in the query
 * cache. Each test seeds entries, triggers a mutation and then reads data or the invalidated flag.
 * No query observes these entries, so an invalidation marks them without a refetch that would
 * clear the mark.
 */
import { QueryClient, QueryClientProvider } from "@tanstack/react-query";
import { act, renderHook, waitFor } from "@testing-library/react-native";
import type { ReactNode } from "react";
import { queryKeys } from "@/data/queryKeys";
import { type ScriptedAnswer, scriptServer } from "@/data/scriptedServer";
import { useDeleteCustomPersonaMutation, useSwitchPersonaMutation } from "./mutations";

beforeEach(() => {
  for (const method of ["log", "warn"] as const) jest.spyOn(console, method).mockImplementation(() => {});
});

/**
 * An infinite gcTime keeps unobserved entries in the cache and starts no clean-up timer that could
 * outlast the test. The client is new for each call, so tests share no entries.
 */
function open<T>(useMutations: () => T) {
  const kept = { gcTime: Number.POSITIVE_INFINITY };
  const client = new QueryClient({ defaultOptions: { queries: kept, mutations: kept } });
  const wrapper = ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={client}>{children}</QueryClientProvider>
  );
  return { client, result: renderHook(useMutations, { wrapper }).result };
}

test.each([
  ["nothing", null, {}],
  ["a learner without a profile", { updated_at: "now" }, { updated_at: "now" }],
  [
    "the tutor before",
    { profile: { persona_key: "jasmine", goals: "Travel" } },
    { profile: { goals: "Travel" } },
  ],
])(
  "the tutor that the server confirms is the current one at once, where %s was known",
  async (_, known, kept) => {
    // The answer "kai" differs from the "Kai " that is sent, so the check shows that the confirmed
    // key is stored.
    scriptServer(() => ({ data: { personaKey: "kai" } }));
    const { client, result } = open(useSwitchPersonaMutation);
    const filter = { limit: 1, personaKey: "jasmine" };
    client.setQueryData(queryKeys.voice.sessions(filter), { sessions: [] });
    client.setQueryData(queryKeys.voice.learningProfile(), known);
    await act(() => result.current.mutateAsync("Kai "));
    expect(client.getQueryData(queryKeys.voice.learningProfile())).toMatchObject({
      profile: { persona_key: "kai" },
    });
    // What was known besides the tutor must survive the patch, such as the goals.
    expect(client.getQueryData(queryKeys.voice.learningProfile())).toMatchObject(kept);
    expect(client.getQueryState(queryKeys.voice.sessions(filter))?.isInvalidated).toBe(true);
  },
);

test("a deleted tutor is gone at once, and back when the server refuses", async () => {
  // Replaced by the promise's resolve once the request is made, so the test can look at the list
  // before the server answers.
  let answer = (_: ScriptedAnswer) => {};
  scriptServer(
    () =>
      new Promise((resolve) => {
        answer = resolve;
      }),
  );
  const { client, result } = open(useDeleteCustomPersonaMutation);
  const key = queryKeys.voice.customPersonas();
  client.setQueryData(key, [{ id: "a" }, { id: "b" }]);
  act(() => result.current.mutate("a"));
  await waitFor(() => expect(client.getQueryData(key)).toEqual([{ id: "b" }]));
  answer({ status: 500 });
  await waitFor(() => expect(client.getQueryData(key)).toEqual([{ id: "a" }, { id: "b" }]));
});

// Both calls reject, hence allSettled: `all` would throw before the cache is checked.
test("when an answer was lost, the server is asked who the tutors are now", async () => {
  scriptServer(() => "offline");
  const { client, result } = open(
    () => [useSwitchPersonaMutation(), useDeleteCustomPersonaMutation()] as const,
  );
  const keys = [queryKeys.voice.learningProfile(), queryKeys.voice.customPersonas()];
  for (const key of keys) client.setQueryData(key, []);
  await act(() => Promise.allSettled(result.current.map(({ mutateAsync }) => mutateAsync("kai"))));
  expect(keys.map((key) => client.getQueryState(key)?.isInvalidated)).toEqual([true, true]);
});
