import { ast, defineRule, registerDiagnostic } from "@biomejs/runtime/plugin";

/** What the engine of phones lacks, though browsers and Node have it. */
const MISSING = [
  ..."toSorted withResolvers fromAsync".split(" "),
  ...["Object.groupBy", "Map.groupBy", "Intl.PluralRules", "Intl.Segmenter"],
];

/** `list.values().map(…)`; `Object.values(list)` is an array. */
const ITERATOR_HELPER =
  /(?<!\bObject)\.(values|keys|entries|matchAll)\([^()]*\)\s*\.(map|filter|take|drop|flatMap|reduce|toArray|forEach|some|every|find)$/;

const runsOnPhones = (path) =>
  /\/src\/(?!gallery\/|avatarPage\/)/.test(path) && !/\.(web|test|web\.test)\.tsx?$/.test(path);

export const phonesHaveIt = defineRule({
  query: ast("JS_STATIC_MEMBER_EXPRESSION"),
  run(node, { filePath }) {
    const { text } = node;
    const name = MISSING.find((one) => text.endsWith(`.${one}`) || text === one);
    if (!runsOnPhones(filePath) || !(name || ITERATOR_HELPER.test(text))) return;
    const way = name === "toSorted" ? "[...list].sort()" : "an array, or a twin file for browsers";
    registerDiagnostic(node, "error", `Phones have no ${name ?? "iterator helpers"}: use ${way}.`);
  },
});

export const phonesReadIt = defineRule({
  query: ast("JS_REGEX_LITERAL_EXPRESSION"),
  run(node, { filePath }) {
    if (!runsOnPhones(filePath) || !/\/\w*v\w*$/.test(node.text)) return;
    registerDiagnostic(node, "error", "Phones do not know the flag v: use u.");
  },
});

export const measuresWithStatusBar = defineRule({
  query: ast("JS_STATIC_MEMBER_EXPRESSION"),
  run(node, { filePath }) {
    if (!runsOnPhones(filePath) || filePath.includes("/platform/")) return;
    if (!node.text.endsWith(".measureInWindow")) return;
    registerDiagnostic(
      node,
      "error",
      "Use the function of @/platform/measure: Android's leaves out the status bar.",
    );
  },
});
