const env = process.env;
const applicationId = "app.selvano";
const version = "1.0.13";
const build = 179318601;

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
    [
      "react-native-audio-api",
      {
        iosMicrophonePermission: "Selvano listens while you talk with a tutor or record yourself.",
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
