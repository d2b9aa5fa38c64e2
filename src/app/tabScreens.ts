import { lateScreen } from "@/ui/lateScreen";

export const tabScreens = {
  Home: lateScreen(() => import("@/features/today/home/HomeScreen"), "HomeScreen"),
  Articles: lateScreen(() => import("@/features/articles/ArticlesScreen"), "ArticlesScreen"),
  Review: lateScreen(() => import("@/features/words/reviewHome/ReviewScreen"), "ReviewScreen"),
  AchievementsHome: lateScreen(
    () => import("@/features/achievements/AchievementsScreen"),
    "AchievementsScreen",
  ),
  Me: lateScreen(() => import("@/features/me/ProfileScreen"), "ProfileScreen"),
};
