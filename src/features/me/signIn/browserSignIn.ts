import { keyValueStore } from "@/platform/storage/keyValueStore";

export const SIGN_IN_REDIRECT = "corvane://auth";

const UNDER_WAY_KEY = "corvane-browser-sign-in";
/** A sign-in that was left in the browser for longer was given up. */
const LONGEST_SIGN_IN_MS = 15 * 60_000;

/** A link may come from anybody: only the redirect of our own sign-in page carries a token for us. */
export const extractToken = (link: string): string => extract(link, "token");

/** When the account that signs in is to be deleted; empty for most. */
export const extractDeletion = (link: string): string => extract(link, "scheduledDeletionAt");

function extract(link: string, name: string): string {
  if (!/^corvane:\/\/auth\/?([?#]|$)/i.test(link)) return "";
  try {
    return new URL(link).searchParams.get(name)?.trim() ?? "";
  } catch {
    const value = new RegExp(`[?&]${name}=([^&#]+)`).exec(link)?.[1] ?? "";
    return decode(value).trim();
  }
}

function decode(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

export const hasWechatError = (link: string): boolean => /[?&]error=wechat_failed/.test(link);

/** Kept on the device, since the redirect may have to start the app anew. */
export const browserSignIn = {
  begin: () => keyValueStore.setItem(UNDER_WAY_KEY, String(Date.now())).catch(() => {}),
  end: () => keyValueStore.removeItem(UNDER_WAY_KEY).catch(() => {}),
  async isUnderWay(): Promise<boolean> {
    const begunAt = await keyValueStore.getItem(UNDER_WAY_KEY).catch(() => null);
    return begunAt !== null && Date.now() - Number(begunAt) < LONGEST_SIGN_IN_MS;
  },
};
