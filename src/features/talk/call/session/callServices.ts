import type { ProductAnalyticsEvent } from "@/analytics/events";
import type { ConversationServices } from "@/features/talk/conversation/conversationServices";
import type { PcmStreamPlayer } from "@/platform/sound/pcmAudio";
import type { RecentIntent } from "@/routes";
import type { UserSettings } from "@/services/userSettings";
import type { AvatarCommand } from "@/voice/avatarCommand";

type RealtimeOpus = Pick<
  PcmStreamPlayer,
  "realtimeOpusEncoderInit" | "realtimeOpusEncode" | "realtimeOpusEncoderReset" | "realtimeOpusEncoderDestroy"
>;

/** All that a call touches outside itself. */
export interface CallServices extends ConversationServices {
  /** A device without the encoder sends its sound as it is. */
  opus: RealtimeOpus;
  plan: ConversationServices["plan"] & { setPlanBoardOpen(isOpen: boolean): void };
  loadSettings(): Promise<UserSettings | null>;
  capture(event: ProductAnalyticsEvent): void;
  publishAvatarFeed(commands: AvatarCommand[]): void;
}

/** What the screen knows. The tutor and the subject stay those with which it opened. */
export interface CallOptions {
  /** empty while the tutor is not known; no call begins before */
  personaKey: string;
  scene?: string;
  recentIntent?: RecentIntent;
  onServerNudge?(news: { roundCount: number; nudge: string }): void;
}
