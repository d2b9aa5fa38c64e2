const { getDefaultConfig } = require("expo/metro-config");

const config = getDefaultConfig(__dirname);
// Both are written into the transformed files, so a build with other settings or for another root must not reuse them.
const settings = JSON.stringify(require("./app.config").extra);
config.cacheVersion = `${config.cacheVersion ?? ""}-${process.env.EXPO_PUBLIC_ROOT ?? "app"}-${settings}`;

// In browsers `Animated` would bring the virtual lists into the first load. Its own kinds of them are not used.
config.resolver.resolveRequest = (context, name, platform) =>
  platform === "web" && /^\.\/components\/Animated(Flat|Section)List$/.test(name)
    ? { type: "empty" }
    : context.resolveRequest(context, name, platform);

module.exports = config;
