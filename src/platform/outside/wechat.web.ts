import { API_ORIGIN } from "@/platform/environment";
import type { WeChatAuthResult, WeChatSdk } from "@/platform/types";
import { openAuthSession } from "./links";

export type { WeChatSdk };

const CANCELLED = -2;
const FAILED = -1;

const listeners = new Set<(result: WeChatAuthResult) => void>();

/** Browsers have no WeChat app to open: a page of the local backend asks in its place. */
export const loadWeChatSdk = (): WeChatSdk => ({
  registerApp: async () => true,
  isWXAppInstalled: async () => true,
  async sendAuthRequest() {
    askOnPage().then((result) => {
      for (const listener of [...listeners]) listener(result);
    });
    return true;
  },
  addListener(event: string, listener: (result: WeChatAuthResult) => void) {
    if (event === "onAuthResult") listeners.add(listener);
    return { remove: () => listeners.delete(listener) };
  },
});

async function askOnPage(): Promise<WeChatAuthResult> {
  try {
    const answer = await openAuthSession(`${API_ORIGIN}/sign-in/wechat`, "corvane://wechat");
    if (answer.type === "cancel") return { errorCode: CANCELLED };
    const { searchParams } = new URL(answer.url);
    return { errorCode: Number(searchParams.get("errorCode")), code: searchParams.get("code") ?? undefined };
  } catch {
    return { errorCode: FAILED };
  }
}
