import { createStoredRecord } from "./storedRecord";

function openStore(text: string | null = null) {
  let isFull = false;
  const store = {
    getItem: async () => text,
    async setItem(_key: string, next: string) {
      if (isFull) throw new Error("full");
      text = next;
    },
    async removeItem() {
      text = null;
    },
  };
  const open = () => createStoredRecord(store, "kept", (value): value is number => typeof value === "number");
  const settle = () => new Promise((resolve) => setTimeout(resolve));
  return {
    open,
    fill: (full: boolean) => {
      isFull = full;
    },
    async kept() {
      await settle();
      return JSON.parse(text ?? "{}");
    },
  };
}

test("two pages of a browser keep each other's entries, and bring back none that the other took out", async () => {
  const { open, kept } = openStore('{"old":1,"broken":"x"}');
  const [one, other] = [open(), open()];
  await Promise.all([one.load(), other.load()]);
  one.set("a", 2);
  one.remove("old");
  await kept();
  other.set("b", 3);
  expect(await kept()).toEqual({ a: 2, b: 3 });
});

test("what could not be written is written with the next entry, unless all was cleared", async () => {
  const { open, kept, fill } = openStore();
  const record = open();
  fill(true);
  record.set("a", 1);
  await kept();
  fill(false);
  record.set("b", 2);
  expect(await kept()).toEqual({ a: 1, b: 2 });
  fill(true);
  record.set("c", 3);
  await record.clear();
  fill(false);
  record.set("d", 4);
  expect(await kept()).toEqual({ d: 4 });
});
