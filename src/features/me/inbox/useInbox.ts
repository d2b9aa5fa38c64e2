import { useEffect, useRef, useState } from "react";
import { sleep, systemClock } from "@/platform/clock";
import { useLatest } from "@/ui/useLatest";
import { getInbox, type InboxMessage, markInboxAllRead } from "./api";

/** So long the new messages stand out from those that were read before. */
const NEWS_MS = 2000;

interface Inbox {
  messages: InboxMessage[];
  isLoading: boolean;
  error?: "load" | "mark-read";
}

/**
 * The newest messages, asked for each time the learner opens the inbox; from then on all of them count as read. What
 * was shown before stays meanwhile.
 */
export function useInbox(isOpen: boolean, onUnreadCountChange?: (count: number) => void) {
  const [inbox, setInbox] = useState<Inbox>({ messages: [], isLoading: true });
  const loads = useRef(0);

  async function load() {
    loads.current += 1;
    const turn = loads.current;
    // A later load knows more.
    const show = (change: Partial<Inbox>, unreadCount?: number) => {
      if (turn !== loads.current) return;
      setInbox((before) => ({ ...before, ...change }));
      if (unreadCount !== undefined) onUnreadCountChange?.(unreadCount);
    };

    show({ isLoading: true, error: undefined });
    const page = await getInbox().catch(() => undefined);
    if (!page) return show({ isLoading: false, error: "load" });
    const { list, unreadCount } = page;
    show({ messages: list, isLoading: false }, unreadCount);
    if (unreadCount === 0) return;
    try {
      await markInboxAllRead();
    } catch {
      return show({ error: "mark-read" });
    }
    const readAt = new Date().toISOString();
    show({}, 0);
    await sleep(systemClock, NEWS_MS);
    show({ messages: list.map((message) => ({ ...message, readAt: message.readAt || readAt })) });
  }

  const latestLoad = useLatest(load);
  useEffect(() => {
    if (isOpen) void latestLoad.current();
  }, [isOpen, latestLoad]);

  return { ...inbox, load };
}
