import BookOpen from "lucide-react-native/icons/book-open";
import GraduationCap from "lucide-react-native/icons/graduation-cap";
import Puzzle from "lucide-react-native/icons/puzzle";
import School from "lucide-react-native/icons/school";
import { coverArtIcon } from "./coverArtIcon";
import { coverLines, markFontSize, markLineHeight } from "./coverMark";

test.each([
  [{ name: "IELTS 核心词汇" }, ["IELTS"], 16, 18],
  [{ coverMark: "CET 4" }, ["CET 4"], 16, 18],
  [{ coverMark: " A  B " }, ["A B"], 18, 20],
  [{ coverMark: "Business English Words" }, ["Business", "English"], 11, 12],
  [{ coverMark: "考研 英语" }, ["考研", "英语"], 14, 16],
  [{ coverMark: "大学英语词汇" }, ["大学英语词汇"], 11, 12],
  [{ name: "  " }, ["—"], 18, 20],
  [{ code: "my-default", name: "My Words" }, ["MY"], 18, 20],
  [{ code: "my-default", coverMark: "My own" }, ["My own"], 14, 16],
])("%j is printed as %j", (lexicon, lines, size, leading) => {
  const found = coverLines({ lexiconId: 1, code: "x", name: "", color: "", ...lexicon });
  expect(found).toEqual(lines);
  expect(markFontSize(found)).toBe(size);
  expect(markLineHeight(size)).toBe(leading);
});

test.each([
  ["x", "CET-6 核心", "", School],
  ["x", "TOEFL 商务", "", GraduationCap],
  ["progress", "", " b1 ", BookOpen],
  ["abc", "", "", Puzzle],
])("%s %s %s has a picture of its own", (code, name, cefrBand, icon) => {
  expect(coverArtIcon({ code, name, cefrBand })).toBe(icon);
});
