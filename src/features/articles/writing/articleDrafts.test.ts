import { act, renderHook } from "@testing-library/react-native";
import { useAuthStore } from "@/data/authStore";
import { runSignOutCleanUps } from "@/data/signOut";
import { useArticleDraft } from "./articleDrafts";

const wind = { title: "Wind", content: "It blows." };
const open = (given = wind) => renderHook(() => useArticleDraft("42", given));
const shown = ({ result }: ReturnType<typeof open>) => result.current.content;

async function type(content: string) {
  const form = open();
  await act(async () => form.result.current.change({ content }));
  form.unmount();
}

test("what was typed is there again, for the same text", async () => {
  await type("It blows hard.");
  expect(shown(open())).toBe("It blows hard.");
  expect(shown(open({ ...wind, content: "It rains." }))).toBe("It rains.");
});

test("a text keeps the key that it is stored with until it is changed, also in the next run of the app", async () => {
  await type("It blows hard.");
  const key = open().result.current.keyToStore();
  expect(open().result.current.keyToStore()).toBe(key);
  await type("It blows harder.");
  expect(open().result.current.keyToStore()).not.toBe(key);
  expect(shown(open())).toBe("It blows harder.");
});

test("another account on another page of the browser does not see it", async () => {
  await type("It blows hard.");
  useAuthStore.setState({ token: `head.${btoa('{"sub":"kai"}')}.signature` });
  expect(shown(open())).toBe("It blows.");
  useAuthStore.setState({ token: null });
  expect(shown(open())).toBe("It blows hard.");
});

test("it waits while its session has ended, until its learner signs out or another one signs in", async () => {
  const begin = (token: string | null) => {
    useAuthStore.setState({ token });
    return act(async () => runSignOutCleanUps({ isByHand: false }));
  };
  const signIn = (account: string | null) =>
    begin(account && `head.${btoa(JSON.stringify({ sub: account }))}.signature`);
  await signIn("kai");
  await type("It blows hard.");
  await signIn(null);
  await signIn("kai");
  expect(shown(open())).toBe("It blows hard.");

  await signIn("mei");
  await signIn("kai");
  expect(shown(open())).toBe("It blows.");

  // Nobody knows whose these are.
  await begin("one");
  await type("It blows hard.");
  await begin(null);
  await begin("another");
  expect(shown(open())).toBe("It blows.");
  await begin(null);
});

test("what was stored, emptied or left at a sign-out is not", async () => {
  await type("It blows hard.");
  const form = open();
  form.result.current.forget();
  expect(shown(form)).toBe("It blows hard.");
  expect(shown(open())).toBe("It blows.");

  const emptied = open();
  await act(async () => emptied.result.current.change({ title: "", content: " " }));
  expect(shown(open())).toBe("It blows.");

  await type("It blows hard.");
  runSignOutCleanUps();
  expect(shown(open())).toBe("It blows.");
});
