/*
 * Runs the list query and the deletion together against a scripted server. The first test holds
 * the list answers back to see how long a deletion stays pending; the second lets the deletion
 * fail and expects the list to be fetched all the same.
 */
import { QueryClient, QueryClientProvider } from "@tanstack/react-query";
import { act, renderHook, waitFor } from "@testing-library/react-native";
import type { ReactNode } from "react";
import { type ScriptedAnswer, scriptServer } from "@/data/scriptedServer";
import { useDeleteExpressMaterialMutation, useExpressMaterialsQuery } from "./queries";

beforeEach(() => {
  for (const level of ["log", "warn"] as const) jest.spyOn(console, level).mockImplementation(() => {});
});

function openHub() {
  // With a finite time the client sets timers to drop unused entries, and these can outlive the
  // test.
  const kept = { gcTime: Number.POSITIVE_INFINITY };
  const client = new QueryClient({ defaultOptions: { queries: kept, mutations: kept } });
  const wrapper = ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={client}>{children}</QueryClientProvider>
  );
  const { result } = renderHook(
    () => ({ materials: useExpressMaterialsQuery(), remove: useDeleteExpressMaterialMutation() }),
    { wrapper },
  );
  return { result, ids: () => result.current.materials.data?.list.map(({ id }) => id) };
}

test("a deletion lasts until the new list is there, so that nobody opens a text that is gone", async () => {
  // Holds the resolver of the latest list request, so the test decides when the server answers.
  let answerList = (_: ScriptedAnswer) => {};
  const sent = scriptServer(({ call }) => {
    if (call.startsWith("POST")) return {};
    return new Promise((resolve) => {
      answerList = resolve;
    });
  });
  const { result, ids } = openHub();

  await waitFor(() => expect(sent).toHaveLength(1));
  answerList({ data: { list: [{ id: "a" }, { id: "b" }], total: 2 } });
  await waitFor(() => expect(ids()).toEqual(["a", "b"]));
  act(() => result.current.remove.mutate("a"));
  // The first list, the deletion, and the list that is asked for again.
  await waitFor(() => expect(sent).toHaveLength(3));
  // Lets everything that is already settled run through, so a mutation that ended too early would
  // show in the next line.
  await act(async () => {});
  expect(result.current.remove).toMatchObject({ isPending: true, variables: "a" });
  answerList({ data: { list: [{ id: "b" }], total: 1 } });
  await waitFor(() => expect(result.current.remove.isPending).toBe(false));
  expect(ids()).toEqual(["b"]);
});

test("a text that another device has deleted leaves the list when it is deleted once more", async () => {
  let list = [{ id: "a" }, { id: "b" }];
  scriptServer(({ call }) =>
    call.startsWith("POST") ? { status: 404 } : { data: { list, total: list.length } },
  );
  const { result, ids } = openHub();
  await waitFor(() => expect(ids()).toEqual(["a", "b"]));
  // Changed before the deletion is sent: the 404 leads to a new fetch, and this is what it finds.
  list = [{ id: "b" }];
  act(() => result.current.remove.mutate("a"));
  await waitFor(() => expect(ids()).toEqual(["b"]));
});
