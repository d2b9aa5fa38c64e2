/*
 * Types the app's navigation from the bottom up: parameter shapes, one map for each tab, and the
 * root map that nests the tabs under `Main`. The global declaration makes the root map the default
 * for React Navigation's hooks, and the container ref carries the same type for code that has no
 * hook at hand. Apart from creating that ref nothing here runs: callers are checked when
 * compiling, and no params are validated at run time.
 */
import { createNavigationContainerRef, type NavigatorScreenParams } from "@react-navigation/native";
import type { ReviewContentStatus } from "@/features/words/lexiconTypes";

/** A chat about what the learner did lately, put together on Home. */
export interface RecentIntent {
  /**
   * A literal type, so another kind of intent does not compile until this is widened.
   */
  intent: "chat_recent";
  /** none for a chat about nothing in particular */
  topicId?: string;
  /**
   * Required, unlike `topicId`: a chat without drills has to pass an empty array.
   */
  drills: string[];
  openingMessage: string;
}

/**
 * Only `id` is required. The scene and the intent can also stand directly in `VoiceScreenParams`,
 * and the types set no precedence when both places are filled.
 */
export interface VoiceStartCommand {
  id: string;
  scene?: string;
  recentIntent?: RecentIntent;
}

/**
 * `words` and `random` have to be given; the rest may be left out, and whoever reads these params
 * must cope with that.
 */
export interface ArticleGenerateParams {
  words: string[];
  random: boolean;
  reuseSavedConfig?: boolean;
  proficiencyLevel?: string;
  targetLength?: number;
  targetLengthAuto?: boolean;
  topic?: string;
  style?: string;
}

export interface ReadingRouteParams {
  /**
   * By the rules of `parseArticleRef` a plain number names an own article; one from the feeds
   * needs the string form, such as "curated-7".
   */
  articleId?: string | number;
  title?: string;
  originalTitle?: string;
  content?: string;
  difficultyCode?: string;
  wordCount?: number;
  sourceName?: string;
}

export interface EditingRouteParams {
  /**
   * A string only, while `ReadingRouteParams` also allows a number: an id passed on from there has
   * to be converted first.
   */
  editArticleId?: string;
  title?: string;
  content?: string;
  generateParams?: ArticleGenerateParams;
}

/** A review whose cards the server is already writing: `startReviewContent` has answered with words. */
export interface ReviewSessionParams {
  /**
   * Optional like all the fields here, so the type does not promise that there is a task to look
   * up.
   */
  taskId?: string;
  sessionId?: string;
  totalWords?: number;
  batchSize?: number;
  /** So many answers into a batch the next one is prepared. */
  triggerAt?: number;
  lexiconId?: number;
  lexiconCode?: string;
  lexiconName?: string;
  lexiconColor?: string;
  isPlatformLexicon?: boolean;
  unreleasedCount?: number;
  remainingCap?: number;
  /** Words of the lexicon that were done today before; the progress goes on from them. */
  dayCompletedBase?: number;
  /** The final status of the task, when whoever opens the session has seen it completed: its cards show at once. */
  preloadedStatus?: ReviewContentStatus;
}

export interface WordDetailRouteParams {
  /**
   * A bare object: the compiler checks nothing of what the caller puts in, and the reader has to
   * narrow or cast before using a property.
   */
  word?: object;
  wordList?: object[];
  currentIndex?: number;
  /**
   * May be a string here, while `ReviewSessionParams` takes a number only, so it cannot be passed
   * on as it is.
   */
  lexiconId?: number | string;
  lexiconCode?: string;
  lexiconName?: string;
  lexiconColor?: string;
  usesLexiconWordList?: boolean;
  isSystemLexicon?: boolean;
  isPlatformLexicon?: boolean;
}

/**
 * Shared by `VoicePractice` and `VoiceRealtime`: a field added here is accepted by both.
 */
interface VoiceScreenParams {
  personaKey?: string;
  scene?: string;
  startCommand?: VoiceStartCommand;
  recentIntent?: RecentIntent;
  debugPreviewScenario?: string;
}

export type LegalDocKind = "user-policy" | "privacy-policy";

/**
 * The route maps are type aliases because an interface has no implicit index signature and would
 * not fit React Navigation's constraint on param lists.
 */
export type HomeTabRoutes = { Home: { scrollTo?: "curated" } | undefined };
export type ArticlesTabRoutes = {
  Articles:
    | { tab?: "recommend" | "collect" | "all" | "pasted" | "ai" | "read" | "later"; openCreate?: "words" }
    | undefined;
};
export type ReviewTabRoutes = {
  Review: { startTaskLexiconId?: number; startTaskLexiconCode?: string } | undefined;
};
export type AchievementsTabRoutes = { AchievementsHome: undefined };
export type MeTabRoutes = { Me: undefined };

/**
 * Each tab takes the params of its own navigator, so a nested target is spelled out level by
 * level: `navigate("Main", { screen: "HomeTab", params: { screen: "Home", params: { scrollTo:
 * "curated" } } })`.
 */
export type MainTabRoutes = {
  HomeTab: NavigatorScreenParams<HomeTabRoutes> | undefined;
  ArticlesTab: NavigatorScreenParams<ArticlesTabRoutes> | undefined;
  ReviewTab: NavigatorScreenParams<ReviewTabRoutes> | undefined;
  AchievementsTab: NavigatorScreenParams<AchievementsTabRoutes> | undefined;
  MeTab: NavigatorScreenParams<MeTabRoutes> | undefined;
};

/** Every route of the root stack with what it takes; `app/screens` binds them to their screens. */
export type RootRoutes = {
  AuthLoading: undefined;
  OnboardingStateError: undefined;
  BootstrapNetworkWaiting: undefined;
  Auth: undefined;
  LearningSpaceOnboarding: undefined;

  Main: NavigatorScreenParams<MainTabRoutes> | undefined;
  Reading: ReadingRouteParams | undefined;
  Editing: EditingRouteParams | undefined;
  Search: undefined;
  Wordbook: undefined;
  WordDetail: WordDetailRouteParams | undefined;
  ReviewSession: ReviewSessionParams | undefined;
  InviteFriends: undefined;
  WeeklyReport: { weekOffset?: number } | undefined;
  CurrencyGuide: { xpTotal?: number } | undefined;
  League: undefined;
  MeSettings: undefined;
  Support: undefined;
  Diagnostics: undefined;
  /**
   * Without `undefined` in the type the params are required: opening this route with none does not
   * compile. The same goes for the plan, summary and express detail routes.
   */
  LegalDoc: { doc: LegalDocKind };
  Lab: undefined;
  VoicePractice: VoiceScreenParams | undefined;
  VoiceRealtime:
    | (VoiceScreenParams & {
        inviteId?: string;
        autoAccept?: boolean;
        autoStart?: boolean;
        voiceVersion?: string;
        entrySource?: string;
        startImmersive?: boolean;
      })
    | undefined;
  VoiceLearningProfile: { personaKey?: string } | undefined;
  TutorAudition: { tutor?: string; source?: string } | undefined;
  AboutMe: undefined;
  VoiceHistory: { personaKey?: string; initialTab?: "plans" | "summaries" } | undefined;
  VoicePlanDetail: { planId: string | number };
  VoiceSummaryDetail: { summaryId: string | number; createdAt?: string; roundCount?: number };
  LearningPlan: { personaKey?: string } | undefined;
  WordSnapLibrary: undefined;
  WordSnapGame: { slug?: string; learningSpaceId?: number } | undefined;
  Express: undefined;
  ExpressNew: { source?: "word" | "topic" | "voice_native" | "voice_target" } | undefined;
  ExpressDetail: { id: string | number };
  Speaking: { slug?: string; episodeId?: string | number } | undefined;
  DramaReading: { filter?: string; slug?: string; episodeId?: string | number } | undefined;
  AssessmentHub: undefined;
  AssessmentVocab: { from?: "guide" } | undefined;
  AssessmentReading: undefined;
  AssessmentListening: undefined;
  AssessmentSpeaking: undefined;
  Guide: undefined;

  Debug: undefined;
  DebugErrorLog: undefined;
  DebugVoiceTrace: undefined;
  DebugVoicePrompt: undefined;
  DebugPush: undefined;
  DebugTypography: undefined;
  DebugVoiceUiPreview: undefined;
  DebugCelebration: undefined;
};

declare global {
  namespace ReactNavigation {
    // This has to be an interface: it merges with the one the library declares, whereas a type
    // alias of the same name would clash with it.
    interface RootParamList extends RootRoutes {}
  }
}

/** Lets code outside screens navigate; test `isReady()` first. */
export const navigationRef = createNavigationContainerRef<RootRoutes>();
