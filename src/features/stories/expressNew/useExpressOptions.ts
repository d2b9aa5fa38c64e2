import { useEffect, useRef, useState } from "react";
import { useCachedSettings } from "@/data/useCachedSettings";
import type { ExpressGenerateRequest, ExpressSource } from "@/features/stories/express/api";
import { loadCachedUserSettings } from "@/services/userSettings";
import {
  DEFAULT_EXPRESS_REGISTER,
  type ExpressPreferences,
  type ExpressRewriteMode,
  lengthValueOf,
  resolveInitialCefrLevel,
} from "./generationOptions";
import { loadPreferences, savePreferences } from "./preferences";

export interface ExpressOptions extends ExpressPreferences {
  /** Chosen anew each time. */
  rewriteMode: ExpressRewriteMode;
}

const FIRST: ExpressOptions = {
  cefrLevel: "b1",
  lengthKey: "auto",
  register: DEFAULT_EXPRESS_REGISTER,
  rewriteMode: "minor",
};

/** The choices of last time. The learner's own level comes first when there are none, and when it has changed since. */
async function findStart(): Promise<Partial<ExpressOptions>> {
  const stored = await loadPreferences();
  const { proficiencyLevel } = (await loadCachedUserSettings()) ?? {};
  const isKept = stored && (stored.ownLevel === undefined || stored.ownLevel === proficiencyLevel);
  if (isKept || !proficiencyLevel) return stored ?? {};
  return { ...stored, cefrLevel: resolveInitialCefrLevel(proficiencyLevel) };
}

/** How the next text is to be written. Whatever the learner has chosen stays, also when older choices come late. */
export function useExpressOptions() {
  const [options, setOptions] = useState(FIRST);
  const isDirty = useRef(false);
  const { proficiencyLevel: baselineLevel = "" } = useCachedSettings();

  useEffect(() => {
    let isOpen = true;
    void findStart().then((start) => {
      if (isOpen && !isDirty.current) setOptions((now) => ({ ...now, ...start }));
    });
    return () => {
      isOpen = false;
    };
  }, []);

  return {
    options,
    /** the learner's own level; empty when it is not known */
    baselineLevel,
    change(part: Partial<ExpressOptions>) {
      isDirty.current = true;
      setOptions((now) => ({ ...now, ...part }));
    },
    /** Puts the order together, and keeps the choices for the next one. */
    order(source: ExpressSource, payload: Record<string, unknown>): ExpressGenerateRequest {
      savePreferences({ ...options, ownLevel: baselineLevel });
      const { cefrLevel, lengthKey } = options;
      return {
        source,
        payload: { type: source, ...payload },
        cefrLevel,
        targetLength: lengthValueOf(lengthKey),
        targetLengthAuto: lengthKey === "auto",
      };
    },
  };
}
