/*
 * Sends three status changes at once and answers them one by one, to check that a listener for one
 * word hears only of its newest change.
 */
import { QueryClient, QueryClientProvider } from "@tanstack/react-query";
import { act, renderHook, waitFor } from "@testing-library/react-native";
import type { ReactNode } from "react";
import { useStatusChange, useUpdateWordStatusMutation } from "./queries";

/**
 * Holds the resolvers of the unanswered requests. Jest lets a hoisted mock factory use an outside
 * variable only if its name begins with "mock".
 */
const mockAnswers: (() => void)[] = [];
jest.mock("./api", () => ({
  updateWordStatus: () => new Promise<void>((resolve) => mockAnswers.push(resolve)),
}));

test("a word's older change, answered late, is not taken for the newest", async () => {
  const client = new QueryClient({ defaultOptions: { mutations: { gcTime: Number.POSITIVE_INFINITY } } });
  const wrapper = ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={client}>{children}</QueryClientProvider>
  );
  const hear = jest.fn();
  const { result } = renderHook(
    () => {
      useStatusChange("tea", hear);
      return useUpdateWordStatusMutation().mutate;
    },
    { wrapper },
  );
  act(() => {
    // "Tea" and "tea" are the same word to the listener, so this change is already outdated when
    // its answer arrives.
    result.current({ word: "Tea", status: "mastered" });
    result.current({ word: "tea", status: "learning" });
    result.current({ word: "fog", status: "familiar" });
  });
  await waitFor(() => expect(mockAnswers).toHaveLength(3));
  for (const answer of mockAnswers) await act(async () => answer());
  await waitFor(() => expect(client.isMutating()).toBe(0));
  expect(hear.mock.calls).toEqual([["learning"]]);
});
