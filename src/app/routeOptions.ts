import type { RouteProp } from "@react-navigation/native";
import type { NativeStackNavigationOptions } from "@react-navigation/native-stack";
import { DOC_META } from "@/features/account/legalDocMeta";
import type { MessageKey } from "@/i18n/messages";
import type { RootRoutes } from "@/routes";
import { getRegion } from "@/services/region";

type Route = keyof RootRoutes;

type ScreenOptions =
  NativeStackNavigationOptions | ((screen: { route: RouteProp<RootRoutes> }) => NativeStackNavigationOptions);

const header = (title: string): NativeStackNavigationOptions => ({
  headerShown: true,
  headerBackButtonDisplayMode: "minimal",
  title,
});

/** A sheet that draws itself over the screen below. */
const overlay = (isPhone: boolean): NativeStackNavigationOptions => ({
  presentation: "transparentModal",
  animation: isPhone ? undefined : "fade",
});

const titles: Partial<Record<Route, MessageKey>> = {
  Diagnostics: "diagnostics_title",
  Wordbook: "nav_wordbook",
  WordDetail: "word_detail_meaning",
  ReviewSession: "review_reviewing",
  InviteFriends: "user_tab_invite",
  WeeklyReport: "me_weekly_report",
  CurrencyGuide: "cg_title",
  League: "league_title",
  MeSettings: "user_tab_settings",
  Support: "support_title",
  Lab: "search_lab_title",
  VoiceHistory: "voice_history_page_title",
  VoiceSummaryDetail: "core_voice_fb_title",
  WordSnapLibrary: "wordsnap_name",
  WordSnapGame: "wordsnap_name",
  Express: "nav_express",
  ExpressNew: "express_new_title",
  Speaking: "nav_speaking",
  DramaReading: "nav_drama_reading",
  AssessmentHub: "assessment_title",
  AssessmentVocab: "assessment_vocab_title",
  AssessmentReading: "assessment_reading_title",
  AssessmentListening: "assessment_listening_title",
  AssessmentSpeaking: "assessment_speaking_title",
  Guide: "guide_title",
};

const developerTitles: Partial<Record<Route, string>> = {
  Debug: "Debug",
  DebugErrorLog: "错误日志",
  DebugVoiceTrace: "通信事件",
  DebugVoicePrompt: "语音 Prompt 调试",
  DebugPush: "即时推送测试",
  DebugTypography: "控件排版回归",
  DebugVoiceUiPreview: "语音 UI 状态预览",
  DebugCelebration: "完成庆祝调试",
};

/** How a route is shown; what is not named here is a full-screen card without a header. */
export function routeOptions(route: Route, t: (key: MessageKey) => string, isPhone: boolean): ScreenOptions {
  switch (route) {
    case "Search":
      return { animation: "slide_from_bottom" };
    case "VoicePractice":
    case "VoiceRealtime":
      return { presentation: "card" };
    case "VoiceLearningProfile":
    case "TutorAudition":
    case "AboutMe":
      return overlay(isPhone);
    case "LearningPlan":
      return {
        presentation: "transparentModal",
        animation: "none",
        gestureEnabled: false,
        contentStyle: { backgroundColor: "transparent" },
      };
    case "VoicePlanDetail":
    case "ExpressDetail":
      return header("");
    case "LegalDoc":
      return ({ route: { params } }) =>
        header(params && "doc" in params ? DOC_META[getRegion()][params.doc].title : "");
    case "Speaking":
    case "DramaReading":
      return { ...header(t(titles[route] as MessageKey)), headerBackButtonMenuEnabled: false };
  }
  const key = titles[route];
  if (key) return header(t(key));
  const title = developerTitles[route];
  return title ? header(title) : {};
}
