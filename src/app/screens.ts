import type { RouteProp } from "@react-navigation/native";
import type { NativeStackNavigationOptions } from "@react-navigation/native-stack";
import { DOC_META } from "@/features/me/legal/legalDocMeta";
import { AuthScreen } from "@/features/me/signIn/AuthScreen";
import { WEEKLY_REPORT_ENABLED } from "@/features/progress/celebrations/rules";
import type { MessageKey } from "@/i18n/messages";
import { IS_DEBUG_ENABLED } from "@/platform/environment";
import type { RootRoutes } from "@/routes";
import { getRegion } from "@/services/region";
import { lateScreen, loadScreensAhead, type ScreenComponent, stopLoadingAhead } from "@/ui/lateScreen";
import { developerRoutes } from "./developerTools";
import { header } from "./header";
import { tabScreens } from "./tabScreens";
import { previewableScreens } from "./voicePreviews";

interface Opening {
  route: RouteProp<RootRoutes>;
  isPhone: boolean;
}

export interface ScreenRoute {
  screen: ScreenComponent;
  /** Of the header; a screen without a title has none. */
  title?: MessageKey;
  options?: NativeStackNavigationOptions | ((opening: Opening) => NativeStackNavigationOptions);
}

export const legalDocScreenOptions = ({ route: { params } }: Pick<Opening, "route">) =>
  header(params && "doc" in params ? DOC_META[getRegion()][params.doc].title : "");

/** For a sheet that draws itself over the screen below. */
const overlay = ({ isPhone }: Opening): NativeStackNavigationOptions => ({
  presentation: "transparentModal",
  animation: isPhone ? "default" : "fade",
});

const everybodysRoutes = {
  Diagnostics: {
    screen: lateScreen(() => import("@/features/me/diagnostics/DiagnosticsScreen"), "DiagnosticsScreen"),
    title: "diagnostics_title",
  },
  LegalDoc: {
    screen: lateScreen(() => import("@/features/me/legal/LegalDocScreen"), "LegalDocScreen"),
    options: legalDocScreenOptions,
  },
} satisfies Record<string, ScreenRoute>;

type AppRoute = Exclude<
  keyof RootRoutes,
  | "AuthLoading"
  | "OnboardingStateError"
  | "BootstrapNetworkWaiting"
  | "Auth"
  | "LearningSpaceOnboarding"
  | "WeeklyReport"
  | keyof typeof developerRoutes
>;

// Here, and nowhere else, a route gets its screen and its looks.
const appRoutes: Record<AppRoute, ScreenRoute> = {
  Main: { screen: lateScreen(() => import("./MainTabs"), "MainTabs") },
  Reading: { screen: lateScreen(() => import("@/features/articles/reading/ReadingScreen"), "ReadingScreen") },
  Editing: { screen: lateScreen(() => import("@/features/articles/writing/EditingScreen"), "EditingScreen") },
  Search: {
    screen: lateScreen(() => import("@/features/words/search/SearchScreen"), "SearchScreen"),
    options: { animation: "slide_from_bottom" },
  },
  Wordbook: {
    screen: lateScreen(() => import("@/features/words/wordbook/WordbookScreen"), "WordbookScreen"),
    title: "nav_wordbook",
  },
  WordDetail: {
    screen: lateScreen(() => import("@/features/words/wordDetail/WordDetailScreen"), "WordDetailScreen"),
    title: "word_detail_meaning",
  },
  ReviewSession: {
    screen: lateScreen(() => import("@/features/words/review/ReviewSessionScreen"), "ReviewSessionScreen"),
    title: "review_reviewing",
    options: ({ route: { params } }) =>
      params && "lexiconName" in params && params.lexiconName ? { title: params.lexiconName } : {},
  },
  InviteFriends: {
    screen: lateScreen(
      () => import("@/features/achievements/invites/MeInviteFriendsScreen"),
      "MeInviteFriendsScreen",
    ),
    title: "user_tab_invite",
  },
  CurrencyGuide: {
    screen: lateScreen(
      () => import("@/features/achievements/currencyGuide/CurrencyGuideScreen"),
      "CurrencyGuideScreen",
    ),
    title: "cg_xp_name",
  },
  League: {
    screen: lateScreen(() => import("@/features/achievements/league/LeagueScreen"), "LeagueScreen"),
    title: "league_title",
  },
  MeSettings: {
    screen: lateScreen(() => import("@/features/me/settings/MeSettingsScreen"), "MeSettingsScreen"),
    title: "user_tab_settings",
  },
  Support: {
    screen: lateScreen(() => import("@/features/me/diagnostics/SupportScreen"), "SupportScreen"),
    title: "support_title",
  },
  ...everybodysRoutes,
  Lab: {
    screen: lateScreen(() => import("@/features/lab/LabScreen"), "LabScreen"),
    title: "search_lab_title",
  },
  VoicePractice: {
    screen: lateScreen(
      () => import("@/features/talk/practice/PracticeSessionScreen"),
      "PracticeSessionScreen",
    ),
  },
  VoiceRealtime: {
    screen: lateScreen(
      () => import("@/features/talk/call/screen/RealtimeSessionScreen"),
      "RealtimeSessionScreen",
    ),
  },
  VoiceLearningProfile: {
    screen: lateScreen(
      () => import("@/features/tutors/learnerProfile/VoiceLearningProfileScreen"),
      "VoiceLearningProfileScreen",
    ),
    options: overlay,
  },
  TutorAudition: {
    screen: lateScreen(() => import("@/features/tutors/audition/TutorAuditionScreen"), "TutorAuditionScreen"),
    options: overlay,
  },
  AboutMe: {
    screen: lateScreen(() => import("@/features/tutors/learnerProfile/AboutMeScreen"), "AboutMeScreen"),
    options: overlay,
  },
  VoiceHistory: {
    screen: lateScreen(() => import("@/features/talk/voiceHistory/VoiceHistoryScreen"), "VoiceHistoryScreen"),
    title: "voice_history_page_title",
  },
  VoicePlanDetail: {
    screen: lateScreen(
      () => import("@/features/talk/voiceHistory/VoicePlanDetailScreen"),
      "VoicePlanDetailScreen",
    ),
    options: header(""),
  },
  VoiceSummaryDetail: {
    screen: lateScreen(
      () => import("@/features/talk/voiceHistory/VoiceSummaryDetailScreen"),
      "VoiceSummaryDetailScreen",
    ),
    title: "core_voice_fb_title",
  },
  LearningPlan: {
    screen: lateScreen(
      () => import("@/features/tutors/learningPlan/LearningPlanScreen"),
      "LearningPlanScreen",
    ),
    options: {
      presentation: "transparentModal",
      // It moves its sheet by itself.
      animation: "none",
      gestureEnabled: false,
      contentStyle: { backgroundColor: "transparent" },
    },
  },
  WordSnapLibrary: {
    screen: lateScreen(
      () => import("@/features/lab/wordsnap/WordSnapLibraryScreen"),
      "WordSnapLibraryScreen",
    ),
    title: "wordsnap_name",
  },
  WordSnapGame: {
    screen: lateScreen(() => import("@/features/lab/wordsnap/WordSnapGameScreen"), "WordSnapGameScreen"),
    title: "wordsnap_name",
  },
  Express: {
    screen: lateScreen(() => import("@/features/stories/express/ExpressScreen"), "ExpressScreen"),
    title: "nav_express",
  },
  ExpressNew: {
    screen: lateScreen(() => import("@/features/stories/expressNew/ExpressNewScreen"), "ExpressNewScreen"),
    title: "express_new_title",
  },
  ExpressDetail: {
    screen: lateScreen(() => import("@/features/stories/express/ExpressDetailScreen"), "ExpressDetailScreen"),
    options: header(""),
  },
  // Back takes a step inside these two.
  Speaking: {
    screen: lateScreen(() => import("@/features/stories/speaking/SpeakingScreen"), "SpeakingScreen"),
    title: "nav_speaking",
    options: { headerBackButtonMenuEnabled: false },
  },
  DramaReading: {
    screen: lateScreen(
      () => import("@/features/stories/dramaReading/DramaReadingScreen"),
      "DramaReadingScreen",
    ),
    title: "nav_drama_reading",
    options: { headerBackButtonMenuEnabled: false },
  },
  AssessmentHub: {
    screen: lateScreen(
      () => import("@/features/levelTests/assessment/AssessmentHubScreen"),
      "AssessmentHubScreen",
    ),
    title: "assessment_title",
  },
  AssessmentVocab: {
    screen: lateScreen(
      () => import("@/features/levelTests/vocabTest/AssessmentVocabScreen"),
      "AssessmentVocabScreen",
    ),
    title: "assessment_vocab_title",
  },
  AssessmentReading: {
    screen: lateScreen(
      () => import("@/features/levelTests/readingTest/AssessmentReadingScreen"),
      "AssessmentReadingScreen",
    ),
    title: "assessment_reading_title",
  },
  AssessmentListening: {
    screen: lateScreen(
      () => import("@/features/levelTests/listeningTest/AssessmentListeningScreen"),
      "AssessmentListeningScreen",
    ),
    title: "assessment_listening_title",
  },
  AssessmentSpeaking: {
    screen: lateScreen(
      () => import("@/features/levelTests/speakingTest/AssessmentSpeakingScreen"),
      "AssessmentSpeakingScreen",
    ),
    title: "assessment_speaking_title",
  },
  Guide: {
    screen: lateScreen(() => import("@/features/levelTests/guide/GuideScreen"), "GuideScreen"),
    title: "guide_title",
  },
};

/** The routes before and after the sign-in. The first one opens. */
export const stacks: Record<
  "signed-out" | "signed-in-app",
  Partial<Record<keyof RootRoutes, ScreenRoute>>
> = {
  "signed-out": {
    // The first screen that anybody sees does not wait for more code.
    Auth: { screen: AuthScreen },
    ...everybodysRoutes,
    ...(IS_DEBUG_ENABLED && { DebugTypography: developerRoutes.DebugTypography }),
  },
  "signed-in-app": {
    ...appRoutes,
    ...(WEEKLY_REPORT_ENABLED && {
      WeeklyReport: {
        screen: lateScreen(
          () => import("@/features/achievements/weeklyReport/WeeklyReportScreen"),
          "WeeklyReportScreen",
        ),
        title: "me_weekly_report",
      },
    }),
    ...(IS_DEBUG_ENABLED && { ...developerRoutes, ...previewableScreens(appRoutes) }),
  },
};

export const LearningSpaceOnboardingScreen = lateScreen(
  () => import("@/features/me/learningSpaces/LearningSpaceOnboardingScreen"),
  "LearningSpaceOnboardingScreen",
);

/** What the signed-in see first. It comes while their settings are still asked for. */
export function loadFirstScreens() {
  void appRoutes.Main.screen.loadAhead?.();
  void tabScreens.Home.loadAhead?.();
}

/** Whatever one is likely to open from a screen, also from a tab beside it. */
const likelyNext: Partial<Record<keyof RootRoutes | keyof typeof tabScreens, ScreenComponent[]>> = {
  Home: [tabScreens.Articles, tabScreens.Review, appRoutes.VoiceRealtime.screen],
  Articles: [appRoutes.Reading.screen, appRoutes.Editing.screen],
  Review: [appRoutes.ReviewSession.screen, appRoutes.Wordbook.screen, appRoutes.Search.screen],
  Me: [appRoutes.MeSettings.screen],
  Express: [appRoutes.ExpressNew.screen, appRoutes.ExpressDetail.screen],
  WordSnapLibrary: [appRoutes.WordSnapGame.screen],
};

/**
 * Once a screen is there with its data, the code of the others follows, so that they open without a wait. During a call
 * the voice has the network, and the moving tutor the device, to themselves.
 */
export const loadNextScreens = (opened: string) =>
  opened === "VoiceRealtime"
    ? stopLoadingAhead()
    : loadScreensAhead(likelyNext[opened as keyof typeof likelyNext] ?? []);
