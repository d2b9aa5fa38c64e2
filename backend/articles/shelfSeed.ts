import { allArticles, randomArticles } from "../library";
import { pastOf, readPast } from "../past";
import { type Account, part, type World } from "../world";
import { curatedRef, shelfOf } from "./articleShelf";
import { writeFor } from "./generation";
import { lastDays } from "./recommendations";

const HOUR = 60 * 60 * 1000;

/** A shelf as it looks after some days of reading: own texts of every kind, favourites, something finished. */
export function seedShelf(world: World, account: Account) {
  const ago = (hours: number) => new Date(world.now() - hours * HOUR).toISOString();
  const shelf = shelfOf(account);
  const [pasted, saved] = randomArticles();
  const wish = { words: ["lantern", "courage", "promise"], targetLength: 250, topic: "Travel", style: "" };
  const own = [
    { article: saved, source: "read_later", hours: 75 },
    { article: pasted, source: "manual", hours: 50 },
    { article: writeFor(account, wish), source: "ai", hours: 26 },
  ];
  for (const { article, source, hours } of own) {
    if (!article) continue;
    const { title, content } = article;
    shelf.own.push({ id: world.nextId(), title, content, source, createdAt: ago(hours) });
  }

  const [, , , , earlier = ""] = lastDays(world.now(), 5);
  const takenDown = allArticles().filter((article) => article.takenDown);
  part<Record<string, number[]>>(account, "recommended", () => ({}))[earlier] = takenDown.map(({ id }) => id);

  const { at } = pastOf(world, account);
  const { read, listened, collected } = readPast("reading");
  for (const { articleId: id, ...when } of read) shelf.readAt[curatedRef({ id })] = at(when);
  for (const { articleId: id, daysAgo, time, ...heard } of listened) {
    shelf.listened.push({ ref: curatedRef({ id }), at: at({ daysAgo, time }), ...heard });
  }
  shelf.collected.push(...collected.map((id: number) => curatedRef({ id })));
}
