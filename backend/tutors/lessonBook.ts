import { readdirSync } from "node:fs";
import { join } from "node:path";
import { once, readContent } from "../library";

/** A lesson as its file in content/lessons has it, without the conversation itself. */
export interface LessonScript {
  id: string;
  name: string;
  nameZh: string;
  focus: string;
  focusZh: string;
  scenario: string;
  points: { id: string; content: string; contentZh: string }[];
}

const allLessons = once(() =>
  readdirSync(join(__dirname, "../content/lessons")).map(
    (file) => JSON.parse(readContent("lessons", file)) as LessonScript,
  ),
);

export function lessonScript(id: string): LessonScript {
  const script = allLessons().find((lesson) => lesson.id === id);
  if (!script) throw new Error(`There is no lesson "${id}".`);
  return script;
}
