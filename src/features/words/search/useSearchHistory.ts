import { useEffect, useState } from "react";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { showToast } from "@/ui/Toast";
import { useIsOpen } from "@/ui/useIsOpen";
import { clearSearchHistory, deleteSearchHistoryItem, getSearchHistory, type SearchHistoryItem } from "./api";
import { historyGroupOfIntent, type SearchHistoryGroup } from "./intent";

const ASKED = 30;
const SHOWN = 10;

interface Loaded {
  group: SearchHistoryGroup;
  items: SearchHistoryItem[];
}

/** What was searched before. It is asked for whenever it comes into sight. */
export function useSearchHistory(isShown: boolean) {
  const [group, setGroup] = useState<SearchHistoryGroup>("");
  const [loaded, setLoaded] = useState<Loaded>({ group, items: [] });
  const [stand, setStand] = useState<"loading" | "loaded" | "failed">("loading");
  const [attempt, setAttempt] = useState(0);
  /** An answer that was on its way does not bring them back. */
  const [removed, setRemoved] = useState<string[]>([]);
  const { t } = useMobileCoreI18n();
  const isOpen = useIsOpen();

  useEffect(() => {
    if (!isShown) return;
    let isCurrent = true;
    getSearchHistory(group, ASKED).then(
      (items) => {
        if (!isCurrent) return;
        setLoaded({ group, items });
        setStand("loaded");
      },
      () => {
        if (isCurrent) setStand((before) => (before === "loaded" ? before : "failed"));
      },
    );
    return () => {
      isCurrent = false;
    };
  }, [isShown, group, attempt]);

  const kept = loaded.items.filter(({ id }) => !removed.includes(id));
  const ofGroup = kept.filter(({ intent }) => !group || historyGroupOfIntent(intent) === group);

  /** They are gone at once, and come back when the server has kept them. */
  async function take(ids: string[], askServer: () => Promise<void>) {
    setRemoved((before) => [...before, ...ids]);
    try {
      await askServer();
    } catch {
      // Its answer alone may have been lost.
      const kept = await getSearchHistory(group, ASKED).catch(() => null);
      if (!isOpen.current || (kept && !kept.some(({ id }) => ids.includes(id)))) return;
      setRemoved((before) => before.filter((id) => !ids.includes(id)));
      showToast(t("core_operation_failed_retry"), "error");
    }
  }

  return {
    group,
    entries: ofGroup.slice(0, SHOWN),
    stand,
    /** The way back from an empty group stays, also until the answer for the next one is there. */
    hasGroups: ofGroup.length > 0 || group !== "" || loaded.group !== "",
    choose(next: SearchHistoryGroup) {
      if (next === group) return;
      setGroup(next);
      setStand("loading");
    },
    retry() {
      setStand("loading");
      setAttempt(attempt + 1);
    },
    remove: (id: string) => take([id], () => deleteSearchHistoryItem(id)),
    clear: () =>
      take(
        ofGroup.map(({ id }) => id),
        () => clearSearchHistory(group),
      ),
  };
}
