/*
 * Pins down, in tables of input and result, how article references and links within the app are
 * parsed, mostly at the edges: odd numbers, broken escapes and repeated parameters.
 */
import { parseArticleRef, parseCorpusHref, parseReaderHref } from "./articleRef";

// `Number` decides what an id is, so "0x10" and "1e3" pass, while "12abc" and "Infinity" fall back
// to 0. The prefix is matched by case, which makes "Curated-7" an own reference without a number.
test.each([
  ["42", 42, "self"],
  ["  42 ", 42, "self"],
  [42, 42, "self"],
  ["curated-7", 7, "curated"],
  ["curated-", 0, "curated"],
  ["curated-x7", 0, "curated"],
  ["Curated-7", 0, "self"],
  ["12abc", 0, "self"],
  ["Infinity", 0, "self"],
  ["-5", -5, "self"],
  ["0x10", 16, "self"],
  ["1e3", 1000, "self"],
  ["", 0, "self"],
  [undefined, 0, "self"],
])("the reference %p names article %p of kind %p", (ref, articleId, articleKind) => {
  expect(parseArticleRef(ref)).toEqual({ articleId, articleKind });
});

// "%E0%A4" is a cut-off UTF-8 sequence: decoding throws, and the link opens nothing.
test.each([
  ["/articles/42", "42"],
  [" /articles/curated-7 ", "curated-7"],
  ["/articles/a%20b", "a b"],
  ["/articles/12?x=1", "12?x=1"],
  ["/articles/", undefined],
  ["/Articles/42", undefined],
  ["/articles/%E0%A4", undefined],
  ["https://example.com/articles/42", undefined],
  [undefined, undefined],
])("the link %p opens the article %p", (href, ref) => {
  expect(parseReaderHref(href)).toBe(ref);
});

// An empty first `show` hides the second one, so there is no link; a broken episode only leaves
// `episodeId` empty.
test.each([
  ["/reading?show=abc&episode=3", { surface: "reading", slug: "abc", episodeId: "3" }],
  ["/speaking?show=abc", { surface: "speaking", slug: "abc", episodeId: "" }],
  ["/reading?show=%20abc%20&show=other", { surface: "reading", slug: "abc", episodeId: "" }],
  ["/reading?show=a+b&episode=%E0%A4", { surface: "reading", slug: "a+b", episodeId: "" }],
  ["/reading?showing=x&show=a=b", { surface: "reading", slug: "a=b", episodeId: "" }],
  ["/reading?show=&show=abc", undefined],
  ["/reading?episode=3", undefined],
  ["/reading?SHOW=abc", undefined],
  ["/reading", undefined],
])("the link %p opens the episode %p", (href, link) => {
  expect(parseCorpusHref(href)).toEqual(link);
});
