import { existsSync, readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";

export const LEVELS = ["a1", "a2", "b1", "b2", "c1", "c2"];

/** One article of the shelf, as its file in content/articles has it. */
export interface Article {
  id: number;
  title: string;
  chineseTitle: string;
  level: string;
  /** the slug of its album */
  album: string;
  style: string;
  topics: string[];
  published: string;
  /** The background and the emoji of the cover; its picture has the name of the article's file. */
  palette: string;
  emoji: string;
  picture: string;
  /** Taken down again: it is only seen in days gone by, and cannot be opened. */
  takenDown: boolean;
  content: string;
  /** with as many paragraphs as the content */
  chinese: string;
  wordCount: number;
}

const CONTENT = join(__dirname, "content");
const PARAGRAPH_BREAK = "\n\n";

/**
 * A file is made of blocks with blank lines between them: the title and under it the Chinese one; the facts, one
 * a line ("level: b1"); then the text, each paragraph followed by its Chinese.
 */
function readArticle(id: number, picture: string, file: string): Article {
  const [titles = "", facts = "", ...text] = file
    .trim()
    .split(/\n\s*\n/)
    .map((block) => block.trim());
  const [title = "", chineseTitle = ""] = titles.split("\n");
  const fact = (name: string) => new RegExp(`^${name}: *(.*)$`, "m").exec(facts)?.[1]?.trim() ?? "";
  const [palette = "", emoji = ""] = fact("cover").split(" ");
  const content = text.filter((_, index) => index % 2 === 0).join(PARAGRAPH_BREAK);
  return {
    id,
    title,
    chineseTitle,
    level: fact("level"),
    album: fact("album"),
    style: fact("style"),
    topics: fact("topics").split(/, */),
    published: fact("published"),
    palette,
    emoji,
    picture,
    takenDown: fact("taken down") === "yes",
    content,
    chinese: text.filter((_, index) => index % 2 === 1).join(PARAGRAPH_BREAK),
    wordCount: countWords(content),
  };
}

export function countWords(text: string) {
  return text.match(/[\p{L}\d]+(?:['’.,-][\p{L}\d]+)*/gu)?.length ?? 0;
}

/** The beginning of a text, in whole words. */
export function excerptOf(text: string, length = 160) {
  const line = text.replace(/\s+/g, " ").trim();
  return line.length > length ? `${line.slice(0, length).replace(/\s\S*$/, "")}…` : line;
}

export function paragraphsOf(text: string) {
  return text.split(/\n\s*\n/).map((paragraph) => paragraph.trim());
}

function readFolder(folder: string): Article[] {
  return contentOf(folder).map((name) => {
    const [, id, picture = ""] = /^(\d+)-(.+)\.txt$/.exec(name) ?? [];
    if (!id) throw new Error(`${name} is no name for an article: it must be like 12-lighthouse.txt.`);
    return readArticle(Number(id), picture, readContent(folder, name));
  });
}

export const contentOf = (folder: string) => readdirSync(join(CONTENT, folder));

export const readContent = (...path: string[]) => readFileSync(join(CONTENT, ...path), "utf8");

/** Files are read when they are first needed. */
export const once = <T>(read: () => T) => {
  let result: T | undefined;
  return () => {
    result ??= read();
    return result;
  };
};

/** Every article of the feeds, also those taken down. */
export const allArticles = once(() => readFolder("articles"));

/** What somebody gets who asks for any article at all. */
export const randomArticles = once(() => readFolder("random"));

export function coverPicture({ picture }: { picture: string }): string | undefined {
  const file = join(CONTENT, "covers", `${picture}.svg`);
  return existsSync(file) ? readFileSync(file, "utf8") : undefined;
}
