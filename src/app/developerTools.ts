import type { RootRoutes } from "@/routes";
import { latePart } from "@/ui/latePart";
import { lateScreen } from "@/ui/lateScreen";
import { header } from "./header";
import type { ScreenRoute } from "./screens";

// The one door to what only developers need. A build for learners has nothing behind it: `metro.config.js`.

type DeveloperRoute = Extract<keyof RootRoutes, `Debug${string}`>;

export const developerRoutes: Record<DeveloperRoute, ScreenRoute> = {
  Debug: {
    screen: lateScreen(() => import("@/features/devtools/menu/DebugScreen"), "DebugScreen"),
    options: header("Debug"),
  },
  DebugErrorLog: {
    screen: lateScreen(() => import("@/features/devtools/menu/DebugErrorLogScreen"), "DebugErrorLogScreen"),
    options: header("错误日志"),
  },
  DebugVoiceTrace: {
    screen: lateScreen(
      () => import("@/features/devtools/menu/DebugVoiceTraceScreen"),
      "DebugVoiceTraceScreen",
    ),
    options: header("通信事件"),
  },
  DebugVoicePrompt: {
    screen: lateScreen(
      () => import("@/features/devtools/menu/DebugVoicePromptScreen"),
      "DebugVoicePromptScreen",
    ),
    options: header("语音 Prompt 调试"),
  },
  DebugPush: {
    screen: lateScreen(() => import("@/features/devtools/menu/DebugPushScreen"), "DebugPushScreen"),
    options: header("即时推送测试"),
  },
  DebugTypography: {
    screen: lateScreen(
      () => import("@/features/devtools/menu/DebugTypographyScreen"),
      "DebugTypographyScreen",
    ),
    options: header("控件排版回归"),
  },
  DebugVoiceUiPreview: {
    screen: lateScreen(
      () => import("@/features/devtools/voicePreview/DebugVoiceUiPreviewScreen"),
      "DebugVoiceUiPreviewScreen",
    ),
    options: header("语音 UI 状态预览"),
  },
  DebugCelebration: {
    screen: lateScreen(
      () => import("@/features/devtools/celebrations/DebugCelebrationScreen"),
      "DebugCelebrationScreen",
    ),
    options: header("完成庆祝调试"),
  },
};

export const CelebrationDebugBadge = latePart(
  async () => (await import("@/features/devtools/celebrations/CelebrationDebugBadge")).CelebrationDebugBadge,
  () => false,
);
