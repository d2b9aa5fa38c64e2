import { readdirSync, readFileSync } from "node:fs";
import path from "node:path";

const folder = path.join(__dirname, "locales");

const dictionaries: [file: string, texts: Record<string, string>][] = readdirSync(folder).map((file) => [
  file,
  JSON.parse(readFileSync(path.join(folder, file), "utf8")),
]);
const translations = dictionaries.filter(([file]) => file !== "en.json");
const english = Object.fromEntries(dictionaries)["en.json"] ?? {};

const placeholdersOf = (text = "") => [...new Set(text.match(/\{\w+\}/g))].sort();

test("the English dictionary holds one line for every key", () => {
  const faulty = Object.entries(english).filter(
    ([key, text]) => !/^[a-z0-9]+(_[a-z0-9]+)*$/.test(key) || !text.trim() || /[\n\t]/.test(text),
  );
  expect(faulty).toEqual([]);
});

test("every dictionary has the same keys", () => {
  const keys = new Set(dictionaries.flatMap(([, texts]) => Object.keys(texts)));
  const missing = [...keys].flatMap((key) => {
    const files = dictionaries.flatMap(([file, texts]) => (key in texts ? [] : file));
    return files.length > 0 ? `${key}: ${files.join(", ")}` : [];
  });
  expect(missing).toEqual([]);
});

test.each(translations)("%s translates with the same placeholders", (_file, dictionary) => {
  const faulty = Object.entries(dictionary).filter(
    ([key, text]) => !text.trim() || `${placeholdersOf(text)}` !== `${placeholdersOf(english[key])}`,
  );
  expect(faulty).toEqual([]);
});

// These are joined to other text by the code: the blanks that separate them are their own.
test.each(translations)("%s keeps the blanks around fragments", (_file, dictionary) => {
  const blanksOf = (text = "") => [/^ /.test(text), / $/.test(text)].join();
  expect(Object.keys(english).filter((key) => blanksOf(dictionary[key]) !== blanksOf(english[key]))).toEqual(
    [],
  );
});
