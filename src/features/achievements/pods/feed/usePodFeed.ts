import { useEffect, useState } from "react";
import { getPodFeed, reactFeedEvent } from "@/features/achievements/pods/api";
import type { Id, PodFeedItem, Reaction } from "@/features/achievements/pods/records";
import { createSerialQueue } from "@/services/serialQueue";
import { useLatest } from "@/ui/useLatest";

interface Feed {
  /** newest first */
  items: PodFeedItem[];
  nextCursor: number;
  isLoading: boolean;
  hasFailed: boolean;
}

/** What has happened in a pod, page by page. */
export function usePodFeed(podId: Id, onFeedOptOut: (optOut: boolean, askedAt: number) => void) {
  const [feed, setFeed] = useState<Feed>({ items: [], nextCursor: 0, isLoading: true, hasFailed: false });
  const tellOptOut = useLatest(onFeedOptOut);
  const [inOrder] = useState(createSerialQueue);

  async function load(cursor: number) {
    const askedAt = Date.now();
    setFeed((before) => ({ ...before, isLoading: true, hasFailed: false }));
    try {
      const page = await getPodFeed(podId, cursor);
      setFeed(({ items }) => {
        const held = cursor > 0 ? items : [];
        const more = page.items.filter(({ id }) => !held.some((item) => item.id === id));
        return {
          items: [...held, ...more],
          nextCursor: page.nextCursor,
          isLoading: false,
          hasFailed: false,
        };
      });
      tellOptOut.current(page.feedOptOut, askedAt);
    } catch {
      setFeed((before) => ({ ...before, isLoading: false, hasFailed: true }));
    }
  }

  useEffect(() => {
    void load(0);
  }, [podId]);

  /** Nothing changes before the server has said how things stand; after several taps the last one decides. */
  async function react(eventId: Id, reaction: Reaction) {
    const result = await inOrder(() => reactFeedEvent(eventId, reaction)).catch(() => undefined);
    if (!result) return;
    const { heartCount, fireCount, myReaction } = result;
    setFeed((before) => ({
      ...before,
      items: before.items.map((item) =>
        item.id === result.eventId ? { ...item, heartCount, fireCount, myReaction } : item,
      ),
    }));
  }

  return { ...feed, load, react };
}
