import { useEffect, useRef, useState } from "react";
import { resolveLearningSpaceIdFromSettings } from "@/data/learningSpaceId";
import { useCachedSettings } from "@/data/useCachedSettings";
import type { ArticleRef } from "@/services/articleRef";
import { supportLocaleOf, type UserSettings } from "@/services/userSettings";
import { type ArticleTranslationResult, generateArticleTranslation } from "./api";

/** Whose article it is: its translation differs by both. */
export interface ArticleTranslationScope {
  /** the learner's support language */
  locale: string;
  /** the id of the learning space */
  space: number;
}

export interface ArticleTranslationState {
  /** True when `result` holds the translation now. A failure is thrown. */
  generate: () => Promise<boolean>;
  pending: boolean;
  result?: ArticleTranslationResult;
}

const scopeOf = (settings: UserSettings): ArticleTranslationScope => ({
  locale: supportLocaleOf(settings) || "",
  space: resolveLearningSpaceIdFromSettings(settings),
});

export const useArticleTranslationScope = (): ArticleTranslationScope => scopeOf(useCachedSettings());

interface Outcome {
  identity: string;
  pending: boolean;
  result?: ArticleTranslationResult;
}

/** Has an article translated on request; the server keeps the translation. */
export function useArticleTranslation(
  ref: ArticleRef,
  content: string,
  locale: string,
  space: number,
): ArticleTranslationState {
  const identity = JSON.stringify([ref, content, locale, space]);
  const [outcome, setOutcome] = useState<Outcome>();
  const request = useRef<AbortController>(undefined);
  useEffect(
    () => () => {
      request.current?.abort();
      request.current = undefined;
      setOutcome(undefined);
    },
    [identity],
  );

  async function generate(): Promise<boolean> {
    if (!ref || request.current) return false;
    const own = new AbortController();
    request.current = own;
    setOutcome({ identity, pending: true });
    try {
      const result = await generateArticleTranslation(ref, own.signal);
      if (own.signal.aborted) return false;
      const isWanted = result.translationLocale === locale;
      setOutcome({ identity, pending: false, result: isWanted ? result : undefined });
      return isWanted;
    } catch (error) {
      if (own.signal.aborted) return false;
      setOutcome({ identity, pending: false });
      throw error;
    } finally {
      if (request.current === own) request.current = undefined;
    }
  }

  const current = outcome?.identity === identity ? outcome : undefined;
  return { generate, pending: current?.pending ?? false, result: current?.result };
}
