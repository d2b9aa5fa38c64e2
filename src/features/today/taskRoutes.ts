import type { NavigationProp } from "@react-navigation/native";
import type { TodayTask } from "@/features/progress/todayApi";
import type { ArticlesTabRoutes, RootRoutes } from "@/routes";

type Navigate = NavigationProp<RootRoutes>["navigate"];

/** Screens to open one above the other, or a conversation with a tutor. */
export type TaskDestination = ((navigate: Navigate) => void)[] | "voice" | "plan-lesson";

const articles = (params: ArticlesTabRoutes["Articles"]) => (navigate: Navigate) =>
  navigate("Main", { screen: "ArticlesTab", params: { screen: "Articles", params } });
const review = (navigate: Navigate) =>
  navigate("Main", { screen: "ReviewTab", params: { screen: "Review" } });
const express = (navigate: Navigate) => navigate("Express");

const FEATURES = new Map<string | undefined, TaskDestination>([
  ["practice_voice", "voice"],
  ["voice_persona", "voice"],
  ["practice_express", [express]],
  ["review", [review]],
  // Whoever leaves the search is among the wordbooks.
  ["dictionary", [review, (navigate) => navigate("Search")]],
  ["lab_reading", [(navigate) => navigate("DramaReading", { filter: "tv_show" })]],
  ["guide", [(navigate) => navigate("Guide")]],
  ["articles_recommend", [articles({ tab: "recommend" })]],
  ["articles_generate_words", [articles({ tab: "all", openCreate: "words" })]],
]);

/** Where a task is done; nowhere for a kind that the app does not know. */
export function taskDestination({
  type,
  routeKey,
  showSlug: slug,
}: Pick<TodayTask, "type" | "routeKey" | "showSlug">): TaskDestination {
  // Whoever has begun a series goes on with it.
  if (slug) return [(navigate) => navigate("DramaReading", { slug })];
  switch (type) {
    case "feature":
      return FEATURES.get(routeKey) ?? [articles({ tab: "all" })];
    case "reading":
    case "listening":
    case "word_mark":
      return [articles({ tab: "recommend" })];
    case "plan_lesson":
      return "plan-lesson";
    case "voice_free":
      return "voice";
    case "express":
      return [express];
    default:
      return [];
  }
}
