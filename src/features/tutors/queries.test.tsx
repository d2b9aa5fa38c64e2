/*
 * Renders the tutor hooks against a scripted server and checks which key they report, whether they
 * call it pending, and which requests go out. The setup gives every test a new query cache and a
 * signed-in learner, so no answer leaks from one test to the next. The server script has to be in
 * place before a hook renders, because rendering is what sends the request.
 */
import { QueryClient, QueryClientProvider } from "@tanstack/react-query";
import { renderHook, waitFor } from "@testing-library/react-native";
import type { ReactNode } from "react";
import { useAuthStore } from "@/data/authStore";
import { scriptServer } from "@/data/scriptedServer";
import { usePlanHistoryDetail, useSelectedPersonaKey, useVoiceSessions } from "./queries";

let client: QueryClient;
/**
 * Reads the client when it renders, so it picks up the one that the setup has just made.
 */
const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={client}>{children}</QueryClientProvider>
);
const signIn = (token: string | null) => useAuthStore.setState({ token, authHydrated: true });

beforeEach(() => {
  // Without a retry, a scripted failure settles at once and counts as one request. The endless
  // cache time leaves no clean-up timer running after a test.
  for (const method of ["log", "warn"] as const) jest.spyOn(console, method).mockImplementation(() => {});
  client = new QueryClient({
    defaultOptions: { queries: { gcTime: Number.POSITIVE_INFINITY, retry: false } },
  });
  signIn("token");
});

test("a screen works with the tutor it was opened for, else with the learner's own", async () => {
  scriptServer(() => ({ data: { profile: { persona_key: "savage" } } }));
  const { result } = renderHook(() => [useSelectedPersonaKey(), useSelectedPersonaKey(" kai ")], { wrapper });
  // This is the first render, before the answer: the own tutor is still unknown, while " kai " is
  // trimmed and needs no waiting.
  expect(result.current).toEqual([
    { personaKey: "", pending: true },
    { personaKey: "kai", pending: false },
  ]);
  await waitFor(() => expect(result.current[0]).toEqual({ personaKey: "savage", pending: false }));
});

test.each(["failed", "signed out"])("the default tutor stands in: %s", async (what) => {
  if (what === "signed out") signIn(null);
  const sent = scriptServer(() => ({ status: 500 }));
  const { result } = renderHook(() => useSelectedPersonaKey(), { wrapper });
  await waitFor(() => expect(result.current).toEqual({ personaKey: "jasmine", pending: false }));
  // A signed-out learner gets the default without a single request.
  expect(sent).toHaveLength(what === "failed" ? 1 : 0);
});

test("a screen that opens after a failure waits for the learner's own tutor", async () => {
  scriptServer(() => ({ status: 500 }));
  const home = renderHook(() => useSelectedPersonaKey(), { wrapper });
  await waitFor(() => expect(home.result.current.personaKey).toBe("jasmine"));
  scriptServer(() => ({ data: { profile: { persona_key: "savage" } } }));
  const chat = renderHook(() => useSelectedPersonaKey(), { wrapper });
  expect(chat.result.current).toEqual({ personaKey: "", pending: true });
  expect(home.result.current.personaKey).toBe("jasmine");
  await waitFor(() => expect(chat.result.current.personaKey).toBe("savage"));
});

test("one list is asked for once, and a plan without an id never", async () => {
  const sent = scriptServer(() => ({ data: { sessions: [] } }));
  const { result } = renderHook(
    () => [useVoiceSessions(1), useVoiceSessions(1, "  "), usePlanHistoryDetail(0)] as const,
    { wrapper },
  );
  await waitFor(() => expect(result.current[1].isSuccess).toBe(true));
  // A blank tutor key gives the same filter as none, so both lists share one cache entry; plan 0
  // leaves its query disabled.
  expect(sent.map(({ call }) => call)).toEqual(["GET /front/voice/sessions"]);
});
