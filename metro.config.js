const { getDefaultConfig } = require("expo/metro-config");

const config = getDefaultConfig(__dirname);
// Public settings are written into the transformed files, so a build for another root must not reuse them.
config.cacheVersion = `${config.cacheVersion ?? ""}-${process.env.EXPO_PUBLIC_ROOT ?? "app"}`;

module.exports = config;
