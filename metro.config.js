const { getDefaultConfig } = require("expo/metro-config");
const { buildAvatarPage } = require("./scripts/avatarPage");

buildAvatarPage();

const config = getDefaultConfig(__dirname);
// The settings are written into the transformed files, so a build with others must not reuse them.
const { extra } = require("./app.config");
config.cacheVersion = `${config.cacheVersion ?? ""}-${JSON.stringify(extra)}`;

// A screen's code comes in several files. The bundler's own way for browsers tries it out before it asks for them, and
// would break it for good where some are there already.
if (process.env.NODE_ENV === "production") {
  config.transformer.asyncRequireModulePath = "metro-runtime/modules/asyncRequire";
}

/** The developers' screens, and whatever they alone need. Flags and access, which every build has, lie beside them. */
const DEVELOPER_TOOLS = /\/src\/(app\/(developerTools|voicePreviews)|features\/devtools\/\w+\/)/;

/** What stands in the app's place for tests: the gallery of its controls, or next to nothing, to compare it with. */
const ROOTS = { gallery: "src/gallery/root.ts", bare: "journeys/support/bareRoot.ts" };
const root = ROOTS[process.env.APP_ROOT];

config.resolver.resolveRequest = (context, name, platform) => {
  if (root && name === "@/app/root") return { type: "sourceFile", filePath: `${__dirname}/${root}` };
  if (platform === "web") {
    // `Animated` would bring the virtual lists into the first load. Its own kinds of them are not used.
    if (/^\.\/components\/Animated(Flat|Section)List$/.test(name)) return { type: "empty" };
    if (name === "react-native-svg") {
      return { type: "sourceFile", filePath: `${__dirname}/src/platform/vectors.web.tsx` };
    }
  }
  const found = context.resolveRequest(context, name, platform);
  const isLeftOut = extra.appEnv === "production" && DEVELOPER_TOOLS.test(found.filePath);
  return isLeftOut ? { type: "empty" } : found;
};

module.exports = config;
