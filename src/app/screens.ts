import { type ComponentType, lazy } from "react";
import { AuthScreen } from "@/features/account/AuthScreen";
import type { RootRoutes } from "@/routes";
import { PlaceholderScreen } from "./PlaceholderScreen";

// biome-ignore lint/suspicious/noExplicitAny: each screen has parameters of its own
type ScreenComponent = ComponentType<any>;

/** A screen whose code is loaded when it is first opened. */
function from<Module, Name extends keyof Module>(load: () => Promise<Module>, name: Name) {
  return lazy(async () => ({ default: (await load())[name] as ScreenComponent }));
}

type BuiltElsewhere = "AuthLoading" | "OnboardingStateError" | "BootstrapNetworkWaiting";

/** The one place where a route gets its screen. A screen that is built replaces its placeholder here. */
export const screens: Record<Exclude<keyof RootRoutes, BuiltElsewhere>, ScreenComponent> = {
  // The first screen that anybody sees does not wait for more code.
  Auth: AuthScreen,
  LearningSpaceOnboarding: from(
    () => import("@/features/account/LearningSpaceOnboardingScreen"),
    "LearningSpaceOnboardingScreen",
  ),

  Main: from(() => import("./MainTabs"), "MainTabs"),
  Reading: from(() => import("@/features/reading/ReadingScreen"), "ReadingScreen"),
  Editing: PlaceholderScreen,
  Search: PlaceholderScreen,
  Wordbook: PlaceholderScreen,
  WordDetail: PlaceholderScreen,
  ReviewSession: PlaceholderScreen,
  InviteFriends: PlaceholderScreen,
  WeeklyReport: PlaceholderScreen,
  CurrencyGuide: PlaceholderScreen,
  League: PlaceholderScreen,
  MeSettings: from(() => import("@/features/account/MeSettingsScreen"), "MeSettingsScreen"),
  Support: from(() => import("@/features/diagnostics/SupportScreen"), "SupportScreen"),
  Diagnostics: from(() => import("@/features/diagnostics/DiagnosticsScreen"), "DiagnosticsScreen"),
  LegalDoc: from(() => import("@/features/account/LegalDocScreen"), "LegalDocScreen"),
  Lab: PlaceholderScreen,
  VoicePractice: PlaceholderScreen,
  VoiceRealtime: PlaceholderScreen,
  VoiceLearningProfile: PlaceholderScreen,
  TutorAudition: PlaceholderScreen,
  AboutMe: PlaceholderScreen,
  VoiceHistory: PlaceholderScreen,
  VoicePlanDetail: PlaceholderScreen,
  VoiceSummaryDetail: PlaceholderScreen,
  LearningPlan: PlaceholderScreen,
  WordSnapLibrary: PlaceholderScreen,
  WordSnapGame: PlaceholderScreen,
  Express: PlaceholderScreen,
  ExpressNew: PlaceholderScreen,
  ExpressDetail: PlaceholderScreen,
  Speaking: PlaceholderScreen,
  DramaReading: PlaceholderScreen,
  AssessmentHub: PlaceholderScreen,
  AssessmentVocab: PlaceholderScreen,
  AssessmentReading: PlaceholderScreen,
  AssessmentListening: PlaceholderScreen,
  AssessmentSpeaking: PlaceholderScreen,
  Guide: PlaceholderScreen,

  Debug: PlaceholderScreen,
  DebugErrorLog: PlaceholderScreen,
  DebugVoiceTrace: PlaceholderScreen,
  DebugVoicePrompt: PlaceholderScreen,
  DebugPush: PlaceholderScreen,
  DebugTypography: PlaceholderScreen,
  DebugVoiceUiPreview: PlaceholderScreen,
  DebugCelebration: PlaceholderScreen,
};

export const tabScreens = {
  Home: PlaceholderScreen as ScreenComponent,
  Articles: PlaceholderScreen as ScreenComponent,
  Review: PlaceholderScreen as ScreenComponent,
  AchievementsHome: PlaceholderScreen as ScreenComponent,
  Me: from(() => import("@/features/social/ProfileScreen"), "ProfileScreen"),
};
