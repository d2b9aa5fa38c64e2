import type { AuthSessionResult } from "@/platform/types";

export type { AuthSessionResult };

const APP_SCHEME = "corvane://";

export async function openUrl(url: string): Promise<void> {
  window.open(url, "_blank", "noopener");
}

/** Rejects when no mail app takes the page's focus: browsers do not say that they found none. */
export async function openMail(address: string, subject?: string): Promise<void> {
  const opened = new Promise<void>((resolve, reject) => {
    const settle = (left: boolean) => {
      clearTimeout(timer);
      window.removeEventListener("blur", leave);
      if (left) resolve();
      else reject(new Error("No mail app opened"));
    };
    const leave = () => settle(true);
    const timer = setTimeout(settle, 1500, false);
    window.addEventListener("blur", leave);
  });
  window.location.href = `mailto:${address}${subject ? `?subject=${encodeURIComponent(subject)}` : ""}`;
  await opened;
}

/** A page cannot open the settings of its browser. */
export const openSystemSettings: (() => Promise<void>) | undefined = undefined;

/**
 * Opens a sign-in page in a popup and waits until it leads to an address that begins with `redirectUrl`. No browser
 * follows the app's own scheme, so the last page, which is one of our own origin, posts that address as plain text
 * to its opener. The window opens at once, since browsers block one that opens long after the tap, and is led on when
 * the page's address is known.
 */
export async function openAuthSession(
  page: string | Promise<string>,
  redirectUrl: string,
): Promise<AuthSessionResult> {
  const popup = window.open("", "auth", "popup,width=480,height=680");
  const address = await Promise.resolve(page).catch((error) => {
    popup?.close();
    throw error;
  });
  if (!popup) throw new Error("The browser blocked the sign-in window");
  if (popup.closed) return { type: "cancel" };
  popup.location.replace(address);
  return new Promise((resolve) => {
    const end = (result: AuthSessionResult) => {
      clearInterval(watch);
      window.removeEventListener("message", receive);
      popup.close();
      resolve(result);
    };
    const receive = ({ source, origin, data }: MessageEvent) => {
      if (source !== popup || origin !== window.location.origin) return;
      if (typeof data === "string" && data.startsWith(redirectUrl)) end({ type: "success", url: data });
    };
    const watch = setInterval(() => {
      // The last page may have closed it right after posting its address, which then is still on its way.
      if (popup.closed) setTimeout(end, 200, { type: "cancel" });
    }, 300);
    window.addEventListener("message", receive);
  });
}

/** Links for the app stand behind the "#" of the page's address. They may carry a token, so they do not stay there. */
function takeLink(): string | null {
  const link = window.location.hash.slice(1);
  if (!link.startsWith(APP_SCHEME)) return null;
  window.history.replaceState(window.history.state, "", window.location.pathname + window.location.search);
  return link;
}

let launchLink = takeLink();

/** The link that launched the app, to the first caller only. */
export async function initialUrl(): Promise<string | null> {
  const link = launchLink;
  launchLink = null;
  return link;
}

const listeners = new Set<(url: string) => void>();

window.addEventListener("hashchange", () => {
  const link = takeLink();
  if (link) for (const listener of [...listeners]) listener(link);
});

/** Links that reach the running app. */
export function onUrl(listener: (url: string) => void): () => void {
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
  };
}
