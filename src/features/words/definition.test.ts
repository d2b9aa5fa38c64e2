import { basicMeaning, contextMeaning, parseDefinition } from "./definition";
import type { WordTranslation } from "./types";

test.each([
  [null, []],
  ["n. bank; shore v. to rely", ["n.|bank|shore", "v.|to rely"]],
  ["to run v.fast", ["|to run v.fast"]],
  ["N. 银行；岸\r\n\r\n ADJ.快", ["N.|银行|岸", "ADJ.|快"]],
  ["n\nn.\n走；跑；", ["|走|跑"]],
  ["a &amp;lt b; &amp;quot;c&#39;s&quot;", ['|a &lt b|"c\'s"']],
  ["vt. 安排 int. 喂 interj. 啊", ["vt.|安排", "int.|喂", "interj.|啊"]],
])("%j is read line by line", (definition, lines) => {
  expect(parseDefinition(definition).map(({ pos, meanings }) => [pos, ...meanings].join("|"))).toEqual(lines);
});

const answer = (fields: Partial<WordTranslation>) => fields as WordTranslation;

test.each([
  [null, ""],
  [answer({ translate: " ", definition: "n. tower" }), "n. tower"],
  [answer({ translate: "===基本释义===\nn. 灯塔\n===例句===\nIt stood there." }), "n. 灯塔"],
  [answer({ translate: "n. 灯塔\n  ===例句===\nIt stood there." }), "n. 灯塔\nIt stood there."],
  [answer({ translate: "===空===" }), ""],
])("the basic meaning of %j is its first section", (given, meaning) => {
  expect(basicMeaning(given)).toBe(meaning);
});

test("the meaning in context loses its header only", () => {
  const context_meaning = "\n === 语境释义 === \n岸，河岸\n(not a bank)";
  expect(contextMeaning(answer({ context_meaning }))).toBe("岸，河岸\n(not a bank)");
});
