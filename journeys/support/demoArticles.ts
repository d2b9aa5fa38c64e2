import { shelfOf } from "../../backend/articles/articleShelf";
import { DEMO_EMAIL } from "../../backend/seed";
import type { Account } from "../../backend/world";
import type { Stage } from "./stage";

/** The demo account's own articles as the server keeps them, to add others; and the one it has from the start. */
export function demoArticles(stage: Stage) {
  const account = stage.world.findAccount(`email:${DEMO_EMAIL}`) as Account;
  stage.world.onArrival(account);
  const { own } = shelfOf(account);
  const [first] = own;
  if (!first) throw new Error("The demo account has no article.");
  return { own, first };
}
