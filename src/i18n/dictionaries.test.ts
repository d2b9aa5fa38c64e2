import { readdirSync, readFileSync } from "node:fs";
import path from "node:path";

const folder = path.join(__dirname, "locales");

function read(file: string): Record<string, string> {
  return JSON.parse(readFileSync(path.join(folder, file), "utf8"));
}

const english = read("en.json");
const translations = readdirSync(folder).filter((file) => file !== "en.json");

const placeholdersOf = (text = "") => [...new Set(text.match(/\{\w+\}/g))].sort();

test("the English dictionary holds one line for every key", () => {
  const faulty = Object.entries(english).filter(
    ([key, text]) => !/^[a-z0-9]+(_[a-z0-9]+)*$/.test(key) || !text.trim() || /[\n\t]/.test(text),
  );
  expect(faulty).toEqual([]);
});

test.each(translations)("%s translates every English text with the same placeholders", (file) => {
  const dictionary = read(file);
  expect(Object.keys(dictionary).sort()).toEqual(Object.keys(english).sort());

  const faulty = Object.entries(dictionary).filter(
    ([key, text]) => !text.trim() || `${placeholdersOf(text)}` !== `${placeholdersOf(english[key])}`,
  );
  expect(faulty).toEqual([]);
});

// These are joined to other text by the code: the blanks that separate them are their own.
test.each(translations)("%s keeps the blanks around fragments", (file) => {
  const dictionary = read(file);
  const blanksOf = (text = "") => [/^ /.test(text), / $/.test(text)].join();
  expect(Object.keys(english).filter((key) => blanksOf(dictionary[key]) !== blanksOf(english[key]))).toEqual(
    [],
  );
});
