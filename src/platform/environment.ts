import Constants from "expo-constants";

type BuildSettings = Partial<
  Record<
    | "appEnv"
    | "release"
    | "apiOrigin"
    | "supportEmailCn"
    | "supportEmailGlobal"
    | "companyName"
    | "crashReportingDsn"
    | "wechatAppId"
    | "wechatUniversalLink"
    | "contentOrigin"
    | "webOrigin"
    | "showcaseOrigin",
    string | null
  >
> & { productAnalytics?: { apiKey?: string; host?: string } };

/** What this build was made with; every value may be absent. */
export const buildSettings: BuildSettings = Constants.expoConfig?.extra ?? {};

export const APP_ENV = buildSettings.appEnv ?? "staging";
export const IS_PRODUCTION = APP_ENV === "production";
export const IS_DEBUG_ENABLED = !IS_PRODUCTION;

/** Without a host of its own; the local backend stands for the push service as well. */
export const TALKS_TO_LOCAL_BACKEND = !buildSettings.apiOrigin;

/** Expo's own app runs this code, for a look during development: native modules of ours are missing there. */
export const RUNS_IN_DEVELOPMENT_HOST = Constants.appOwnership === "expo";

/** In a browser the app is served by the host it talks to. */
const pageOrigin = typeof window === "undefined" ? undefined : window.location?.origin;

/** "https://" and the host, without a path and without a final "/". */
export const API_ORIGIN = (buildSettings.apiOrigin ?? pageOrigin ?? "https://api.selvano.invalid").replace(
  /\/$/,
  "",
);

/** Where the app lives on the web; words that were met in a conversation say so by it. */
export const WEB_ORIGIN = (buildSettings.webOrigin ?? API_ORIGIN).replace(/\/$/, "");

/** Whatever the pages within the app fetch by a relative address comes from here. */
export const CONTENT_ORIGIN = (buildSettings.contentOrigin ?? API_ORIGIN).replace(/\/$/, "");
