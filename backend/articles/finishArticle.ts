import { earn } from "../progress/day";
import type { Account, World } from "../world";
import { shelfOf } from "./articleShelf";

export function finishArticle(world: World, account: Account, ref: string) {
  shelfOf(account).readAt[ref] = new Date(world.now()).toISOString();
  earn(world, account, "gam_article_read_done", { of: ref });
}
