/*
 * Tests the form store without React. openForm builds a store whose requests stay open until the
 * test answers or fails them by index, so loads and saves can be made to overlap in a chosen
 * order.
 */
import { createSavedForm } from "./savedForm";

interface Fields {
  name?: string;
  goals: string;
}

/** Each request waits until the test answers it. */
function openForm() {
  const requests: { sent?: Fields; changes?: object; answer(fields: Fields): void; fail(): void }[] = [];
  const ask = (sent?: Fields, changes?: object) =>
    new Promise<Fields>((answer, reject) => {
      // The promise's own resolve and reject are kept with what was sent, for the test to call
      // later.
      requests.push({ sent, changes, answer, fail: () => reject(new Error()) });
    });
  const form = createSavedForm<Fields>({
    load: () => ask(),
    store: ask,
    tidy: (fields) => ({ ...fields, goals: fields.goals.trim() }),
  });
  // Puts the edits over the saved fields, just as useSavedForm does for the screen.
  const shown = () => {
    const state = form.state.getState();
    return { ...state.saved, ...state.edits, isChanged: form.isChanged(state), failure: state.failure };
  };
  return { form, requests, shown };
}

test("what could not be loaded cannot be overwritten", async () => {
  const { form, requests } = openForm();
  const loading = form.load();
  requests[0]?.fail();
  await loading;
  form.edit({ goals: "travel" });
  expect(await form.save()).toBe(false);
  // The one request is the load: save gave up before it called store, because there were no saved
  // fields.
  expect(requests).toHaveLength(1);
});

test("an answer that a newer one has overtaken is dropped", async () => {
  const { form, requests, shown } = openForm();
  const both = [form.load(), form.load()];
  // The second load is answered first, so the answer "old" arrives last and must still lose.
  requests[1]?.answer({ goals: "new" });
  requests[0]?.answer({ goals: "old" });
  await Promise.all(both);
  expect(shown().goals).toBe("new");
});

test("only a real difference counts, and what is typed during a save stays to be saved", async () => {
  const { form, requests, shown } = openForm();
  const loading = form.load();
  requests[0]?.answer({ goals: "travel" });
  await loading;
  // An empty name counts the same as an absent one, and tidy turns " travel " into "travel", so
  // nothing differs.
  form.edit({ name: "", goals: " travel " });
  expect(shown().isChanged).toBe(false);

  form.edit({ name: "Mei" });
  const failing = form.save();
  requests[1]?.fail();
  expect(await failing).toBe(false);
  expect(shown()).toMatchObject({ name: "Mei", isChanged: true, failure: "save" });

  const saving = form.save();
  // Both arguments are tidied: the goals go out without their spaces, and only the name counts as
  // a change.
  expect(requests[2]).toMatchObject({ sent: { name: "Mei", goals: "travel" }, changes: { name: "Mei" } });
  form.edit({ goals: "travel, work" });
  requests[2]?.answer({ name: "Mei", goals: "travel" });
  // The request went well, but the goals were edited meanwhile, so the server does not have all
  // that is shown.
  expect(await saving).toBe(false);
  expect(shown()).toEqual({ name: "Mei", goals: "travel, work", isChanged: true, failure: undefined });

  const last = form.save();
  requests[3]?.answer({ name: "Mei", goals: "travel, work" });
  expect(await last).toBe(true);
});
