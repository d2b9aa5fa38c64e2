import { contentOf, once, readContent } from "../library";

export const DIFFICULTIES = ["easy", "medium", "hard", "random"];

interface Option {
  difficulty: string;
  count: number;
  roundSize: number;
}

interface Item {
  itemKey: string;
  /** The difficulties in which it comes. */
  rounds: string[];
  visualType: "emoji" | "image";
  visualValue: string;
  /** in Chinese */
  hint: string;
  /** a clue that never says the word */
  hintEn: string;
  answers: { answerKey: string; text: string; aliases: { value: string; kind: string }[] }[];
}

/** A pack as its file has it. */
export interface Pack {
  packId: number;
  versionId: number;
  slug: string;
  learningLanguage: string;
  title: string;
  titleZh: string;
  subtitle: string;
  subtitleZh: string;
  estimatedSeconds: number;
  itemCount: number;
  preview: string[];
  difficulties: Option[];
  random: Option;
  items: Item[];
}

export const allPacks = once(() =>
  contentOf("wordsnap/packs")
    .map((file) => JSON.parse(readContent("wordsnap", "packs", file)) as Pack)
    .sort((a, b) => a.packId - b.packId),
);

export const wordsFor = ({ items }: Pack, difficulty: string) =>
  difficulty === "" || difficulty === "random"
    ? items
    : items.filter(({ rounds }) => rounds.includes(difficulty));
