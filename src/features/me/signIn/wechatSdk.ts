import { RUNS_IN_DEVELOPMENT_HOST } from "@/platform/environment";
import { loadWeChatSdk, type WeChatSdk } from "@/platform/outside/wechat";
import { reportAutomaticError } from "@/services/diagnostics/automaticErrorReporting";

let loaded: WeChatSdk | undefined;
let loadError: unknown;
let isReporting = false;

/** The WeChat SDK; a build without it gets one that refuses everything. */
export function getWeChatSdk(): WeChatSdk {
  loaded ??= loadWechatModule();
  return loaded;
}

function loadWechatModule(): WeChatSdk {
  if (RUNS_IN_DEVELOPMENT_HOST) return inertSdk;
  try {
    return loadWeChatSdk();
  } catch (error) {
    loadError = error;
    return inertSdk;
  }
}

async function refuse(): Promise<boolean> {
  void reportLoadError();
  return false;
}

const inertSdk: WeChatSdk = {
  registerApp: refuse,
  isWXAppInstalled: refuse,
  sendAuthRequest: refuse,
  addListener: () => ({ remove() {} }),
};

/** Tries with every call until one report has gone out. */
async function reportLoadError(): Promise<void> {
  // Calls that overlap share one report. The error is dropped once an event id comes back; without
  // an id it stays for the next call.
  if (!loadError || isReporting) return;
  isReporting = true;
  const eventId = await reportAutomaticError({
    category: "app",
    errorCode: "WECHAT_SDK_MISSING",
    operation: "wechat_sdk_load",
    screen: "App",
    error: loadError,
    finalFailure: true,
  });
  if (eventId) loadError = undefined;
  isReporting = false;
}
