/*
 * Maps a task's type, and for features its routeKey, to the place where it is done. The answer is
 * a list of typed navigation steps, or a plain word where no route is named. Fixed destinations
 * are built once and shared between calls, so they must not be changed by whoever gets them.
 */
import type { TodayTask } from "@/features/progress/todayApi";
import type { ArticlesTabRoutes, RootRoutes } from "@/routes";

/**
 * A union with one member for each route, so that a name only fits together with its own params.
 */
type Step = { [Name in keyof RootRoutes]: { route: Name; params?: RootRoutes[Name] } }[keyof RootRoutes];

export type TaskDestination = Step[] | "voice" | "plan-lesson";

const articles = (params: ArticlesTabRoutes["Articles"]): Step => ({
  route: "Main",
  params: { screen: "ArticlesTab", params: { screen: "Articles", params } },
});
const review: Step = { route: "Main", params: { screen: "ReviewTab", params: { screen: "Review" } } };

const recommended = [articles({ tab: "recommend" })];

const FEATURES = new Map<string | undefined, TaskDestination>([
  ["practice_voice", "voice"],
  ["voice_persona", "voice"],
  ["practice_express", [{ route: "Express" }]],
  ["review", [review]],
  // Whoever leaves the search is among the wordbooks.
  ["dictionary", [review, { route: "Search" }]],
  ["lab_reading", [{ route: "DramaReading", params: { filter: "tv_show" } }]],
  ["guide", [{ route: "Guide" }]],
  ["articles_recommend", recommended],
  ["articles_generate_words", [articles({ tab: "all", openCreate: "words" })]],
]);

/** Where a task is done; nowhere for a kind that the app does not know. */
export function taskDestination({ type, routeKey }: Pick<TodayTask, "type" | "routeKey">): TaskDestination {
  switch (type) {
    case "feature":
      // A missing or unlisted routeKey leads to all articles, while an unlisted type gives an
      // empty list.
      return FEATURES.get(routeKey) ?? [articles({ tab: "all" })];
    case "reading":
    case "listening":
    case "word_mark":
      return recommended;
    case "plan_lesson":
      return "plan-lesson";
    case "voice_free":
      return "voice";
    case "express":
      return [{ route: "Express" }];
    default:
      return [];
  }
}
