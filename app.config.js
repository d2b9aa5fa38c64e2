const { readdirSync } = require("node:fs");

const env = process.env;
const applicationId = "app.selvano";
const version = "1.0.13";
const build = 179318601;

/** The interface's languages, some of which the systems of phones know by another name. */
const languages = readdirSync(`${__dirname}/src/i18n/locales`).map((file) => file.replace(".json", ""));
const OTHER_NAMES = { "zh-CN": "zh-Hans", "zh-TW": "zh-Hant", "ja-JP": "ja", "ko-KR": "ko" };
const nameOf = (language) => OTHER_NAMES[language] ?? language;

const microphoneQuestion = (language) =>
  require(`./src/i18n/locales/${language}.json`).core_mic_permission_body;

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
  version,
  orientation: "default",
  userInterfaceStyle: "automatic",
  icon: "./src/assets/icon.png",
  // What iOS says on the app's behalf.
  locales: Object.fromEntries(
    languages.map((language) => [
      nameOf(language),
      { ios: { NSMicrophoneUsageDescription: microphoneQuestion(language) } },
    ]),
  ),
  plugins: [
    ["expo-localization", { supportedLocales: languages.map(nameOf) }],
    [
      "expo-splash-screen",
      {
        image: "./src/assets/splash.png",
        imageWidth: 200,
        backgroundColor: "#F2F2F7",
        dark: { backgroundColor: "#07070C" },
      },
    ],
    [
      "react-native-audio-api",
      {
        iosMicrophonePermission: microphoneQuestion("en"),
        // A call goes on while the app is in the background.
        androidFSTypes: ["microphone", "mediaPlayback"],
        androidPermissions: [
          "RECORD_AUDIO",
          "MODIFY_AUDIO_SETTINGS",
          "FOREGROUND_SERVICE",
          "FOREGROUND_SERVICE_MICROPHONE",
          "FOREGROUND_SERVICE_MEDIA_PLAYBACK",
        ].map((name) => `android.permission.${name}`),
        disableFFmpeg: true,
      },
    ],
  ],
  ios: { bundleIdentifier: applicationId, supportsTablet: true, buildNumber: String(build) },
  android: {
    package: applicationId,
    versionCode: build,
    // Libraries ask for them, and nothing here needs them.
    blockedPermissions: ["SYSTEM_ALERT_WINDOW", "READ_EXTERNAL_STORAGE", "WRITE_EXTERNAL_STORAGE"].map(
      (name) => `android.permission.${name}`,
    ),
    adaptiveIcon: { foregroundImage: "./src/assets/icon-foreground.png", backgroundColor: "#00B86C" },
  },
  web: { bundler: "metro", output: "single", favicon: "./src/assets/favicon.png" },
  experiments: { reactCompiler: true },
  extra: {
    appEnv: env.APP_ENV,
    release: `${applicationId}@${version}+${build}`,
    apiOrigin: env.API_ORIGIN,
    supportEmailCn: env.SUPPORT_EMAIL_CN ?? "help.cn@selvano.example",
    supportEmailGlobal: env.SUPPORT_EMAIL_GLOBAL ?? "help@selvano.example",
    companyName: env.COMPANY_NAME,
    crashReportingDsn: env.CRASH_REPORTING_DSN,
    productAnalytics: env.ANALYTICS_KEY ? { apiKey: env.ANALYTICS_KEY, host: env.ANALYTICS_HOST } : undefined,
    // Without a host of its own the app talks to the local backend, which stands for WeChat as well.
    wechatAppId: env.WECHAT_APP_ID ?? (env.API_ORIGIN ? undefined : "local"),
    wechatUniversalLink: env.WECHAT_UNIVERSAL_LINK,
    contentOrigin: env.CONTENT_ORIGIN,
    webOrigin: env.WEB_ORIGIN,
    showcaseOrigin: env.SHOWCASE_ORIGIN,
  },
};

module.exports = config;
