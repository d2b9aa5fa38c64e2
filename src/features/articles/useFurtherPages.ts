import { useRef, useState } from "react";
import { type CuratedArticle, getCategoryArticles } from "@/features/articles/feeds/feedsApi";

export const CATEGORY_PAGE_SIZE = 20;

export interface FurtherPages {
  articles: CuratedArticle[];
  /** the last one that has come */
  page: number;
  hasMore: boolean;
  isLoading: boolean;
}

const NONE: FurtherPages = { articles: [], page: 1, hasMore: true, isLoading: false };

/** What the learner has loaded of each category beyond the first page. */
export function useFurtherPages() {
  const [pages, setPages] = useState<Record<number, FurtherPages>>({});
  /** Raised when all pages are dropped: a late answer would bring old articles back. */
  const edition = useRef(0);

  async function handleLoadMore(categoryId: number) {
    const before = pages[categoryId] ?? NONE;
    if (before.isLoading) return;
    const own = edition.current;
    const keep = (next: FurtherPages) => {
      if (own === edition.current) setPages((all) => ({ ...all, [categoryId]: next }));
    };
    keep({ ...before, isLoading: true });
    try {
      const answer = await getCategoryArticles(categoryId, before.page + 1, CATEGORY_PAGE_SIZE);
      keep({
        articles: [...before.articles, ...answer.articles],
        page: answer.page,
        hasMore: answer.hasMore,
        isLoading: false,
      });
    } catch {
      // The button is there to be pressed again.
      keep(before);
    }
  }

  return {
    pages,
    handleLoadMore,
    dropAll() {
      edition.current += 1;
      setPages((all) => (Object.keys(all).length > 0 ? {} : all));
    },
  };
}
