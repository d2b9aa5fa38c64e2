module.exports = {
  presets: ["babel-preset-expo"],
  // Bundles split at `import()`; tests, which run without one, read it as a late `require`.
  env: { test: { plugins: ["@babel/plugin-transform-dynamic-import"] } },
};
