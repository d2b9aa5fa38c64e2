import { keyValueStore } from "@/platform/storage/keyValueStore";
import { hasSeenGreeting, markGreetingSeen } from "./greetingSeen";

test("a greeting is seen once for each account and tutor", async () => {
  await markGreetingSeen("", "mei");
  await markGreetingSeen("7", "");
  await keyValueStore.setItem("selvano_greeting_seen:7:kai", "true");
  const seen = [
    ["", "mei"],
    ["7", "mei"],
    ["", "kai"],
    ["7", "kai"],
    ["7", ""],
  ] as const;
  expect(await Promise.all(seen.map(([account, tutor]) => hasSeenGreeting(account, tutor)))).toEqual([
    true,
    false,
    false,
    false,
    false,
  ]);
});

test("storage that fails counts as not seen, and disturbs nobody", async () => {
  const failure = () => Promise.reject(new Error("full"));
  jest.spyOn(keyValueStore, "getItem").mockImplementationOnce(failure);
  jest.spyOn(keyValueStore, "setItem").mockImplementationOnce(failure);
  expect(await hasSeenGreeting("", "mei")).toBe(false);
  await expect(markGreetingSeen("", "mei")).resolves.toBeUndefined();
});
