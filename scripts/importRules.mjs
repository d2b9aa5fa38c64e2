import { ast, defineRule, registerDiagnostic } from "@biomejs/runtime/plugin";

/** The folders of `src`, the lowest first: each may import what stands before it. */
const LAYERS = "platform services data analytics i18n theme ui audio voice features app".split(" ");

/** The areas of `src/features`, the lowest first, in the same way. */
const AREAS =
  "progress tutors words articles talk levelTests stories devtools today me achievements lab".split(" ");

/** What the platform's twin files and the shared controls stand for; only they may touch the original. */
const FACILITIES = "Alert Keyboard Share Linking AppState Clipboard Dimensions useWindowDimensions".split(
  " ",
);
const CONTROLS = [
  ..."Text TextInput Button Switch ActivityIndicator RefreshControl Modal SafeAreaView".split(" "),
  ..."Pressable TouchableOpacity TouchableHighlight TouchableWithoutFeedback".split(" "),
];
const RESTRICTED = new Map([
  ["platform", []],
  ...["analytics", "theme", "ui"].map((layer) => [layer, FACILITIES]),
]);

const layerOf = (path) => path.match(/\/src\/(\w+)\//)?.[1];

const areaOf = (path) => path.match(/\/features\/(\w+)\//)?.[1];

/** Whether the one who imports stands lower in an order than what it imports. */
const pointsUp = (order, own, target) => order.includes(own) && order.indexOf(target) > order.indexOf(own);

export const importsPointDown = defineRule({
  query: ast("JS_MODULE_SOURCE", "JS_IMPORT_CALL_EXPRESSION"),
  run(node, { filePath }) {
    const own = layerOf(filePath);
    const [, target] = node.text.match(/["']([^"']+)["']/) ?? [];
    if (!LAYERS.includes(own) || !target) return;
    if (target.startsWith("../")) {
      registerDiagnostic(node, "error", "Folders import each other by their @/ address.");
    }
    const order = [
      [LAYERS, own, target.match(/^@\/(\w+)\//)?.[1]],
      [AREAS, areaOf(filePath), areaOf(target)],
    ].find((one) => pointsUp(...one))?.[0];
    if (!order) return;
    registerDiagnostic(
      node,
      "error",
      `Imports point down: ${order.toReversed().join(", ")}. A lower module that needs a higher one offers a hook that the app binds at start-up.`,
    );
  },
});

export const usesOwnParts = defineRule({
  query: ast("JS_IMPORT"),
  run(node, { filePath }) {
    const layer = layerOf(filePath);
    const [, names] = node.text.match(/^import\s*\{([^}]*)\}\s*from "react-native"/) ?? [];
    if (!LAYERS.includes(layer) || !names) return;
    const restricted = RESTRICTED.get(layer) ?? [...FACILITIES, ...CONTROLS];
    for (const name of names.split(",").map((specifier) => specifier.trim().split(" ")[0])) {
      if (restricted.includes(name)) {
        registerDiagnostic(node, "error", `Use the part of @/ui or @/platform that stands for ${name}.`);
      }
    }
  },
});
