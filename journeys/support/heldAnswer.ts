import type { Person } from "./person";

function signal() {
  let give = () => {};
  const given = new Promise<void>((resolve) => {
    give = resolve;
  });
  return { give, given };
}

/** Keeps the next answer of a kind on its way until it is let go, for what somebody does in the meantime. */
export async function holdAnswer({ page }: Person, method: string, path: string) {
  const held = signal();
  const release = signal();
  let isNext = true;
  await page.route(
    (url) => url.pathname === path,
    async (route) => {
      if (!isNext || route.request().method() !== method) return route.fallback();
      isNext = false;
      const response = await route.fetch();
      held.give();
      await release.given;
      // The app may no longer wait for it.
      await route.fulfill({ response }).catch(() => {});
    },
  );
  return { isHeld: held.given, letGo: release.give };
}
