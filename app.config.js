const env = process.env;

/**
 * Whatever differs from build to build is read here, once, from the environment; `src/platform/environment.ts`
 * hands it to the app. Nothing is required: without keys and hosts the app runs whole, it just reports nothing.
 *
 * @type {import("expo/config").ExpoConfig}
 */
const config = {
  name: "Selvano",
  slug: "selvano",
  scheme: "corvane",
  version: "1.0.0",
  orientation: "default",
  userInterfaceStyle: "automatic",
  icon: "./src/assets/icon.png",
  plugins: [
    [
      "expo-splash-screen",
      {
        image: "./src/assets/splash.png",
        imageWidth: 200,
        backgroundColor: "#F2F2F7",
        dark: { backgroundColor: "#07070C" },
      },
    ],
  ],
  ios: { bundleIdentifier: "app.selvano", supportsTablet: true, buildNumber: "1" },
  android: {
    package: "app.selvano",
    versionCode: 1,
    adaptiveIcon: { foregroundImage: "./src/assets/icon-foreground.png", backgroundColor: "#00B86C" },
  },
  web: { bundler: "metro", output: "single", favicon: "./src/assets/favicon.png" },
  experiments: { reactCompiler: true },
  extra: {
    appEnv: env.APP_ENV,
    apiOrigin: env.API_ORIGIN,
    supportEmailCn: env.SUPPORT_EMAIL_CN,
    supportEmailGlobal: env.SUPPORT_EMAIL_GLOBAL,
    companyName: env.COMPANY_NAME,
    crashReportingDsn: env.CRASH_REPORTING_DSN,
    analyticsKey: env.ANALYTICS_KEY,
    analyticsHost: env.ANALYTICS_HOST,
    wechatAppId: env.WECHAT_APP_ID,
    wechatUniversalLink: env.WECHAT_UNIVERSAL_LINK,
    contentOrigin: env.CONTENT_ORIGIN,
  },
};

module.exports = config;
