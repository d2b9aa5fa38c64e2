const { getDefaultConfig } = require("expo/metro-config");

const config = getDefaultConfig(__dirname);
// Both are written into the transformed files, so a build with other settings or for another root must not reuse them.
const settings = JSON.stringify(require("./app.config").extra);
config.cacheVersion = `${config.cacheVersion ?? ""}-${process.env.EXPO_PUBLIC_ROOT ?? "app"}-${settings}`;

module.exports = config;
