/*
 * Shows recent activity either as a small card in the duo row or as the full card, with one bottom
 * sheet beside it. A single useRecentChat object is shared by card and sheet, which is how a press
 * on the card opens the sheet. In the compact form the topics become a list of texts that fade
 * into one another in turn.
 */
import MessageCircle from "lucide-react-native/icons/message-circle";
import { Animated, View } from "react-native";
import type { Translator } from "@/i18n/messages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useWindowSize } from "@/platform/windowSize";
import { useTheme } from "@/theme/ThemeProvider";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import {
  OPS_TOPIC_KINDS,
  type RecentActivity,
  type RecentActivityItem,
  recentChoices,
  recentText,
} from "@/voice/recentActivity";
import { DuoCard, duoCardText } from "./DuoCard";
import { RecentActivityFullCard } from "./RecentActivityFullCard";
import { RecentChatSheet } from "./RecentChatSheet";
import { useFadeRotation } from "./useFadeRotation";
import { type RecentChat, type RecentChatOptions, useRecentChat } from "./useRecentChat";

/** Turns what the learner did lately into the beginning of a conversation. */
export function RecentActivityCard({
  compact = false,
  ...options
}: RecentChatOptions & { compact?: boolean }) {
  // Call this hook once per card. A second call inside the sheet or the card would not be sure to
  // share the same open sheet and choices.
  const chat = useRecentChat(options);
  return (
    <>
      {compact ? <CompactCard chat={chat} /> : <RecentActivityFullCard chat={chat} />}
      <RecentChatSheet chat={chat} />
    </>
  );
}

function CompactCard({ chat }: { chat: RecentChat }) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  return (
    <DuoCard
      heading={t("recent_title")}
      label={`${t("recent_title")}：${chat.title}`}
      color="cardRecentBg"
      signColor={colors.info}
      analyticsTarget="recent_chat"
      onPress={chat.openCompose}
      footer={
        <>
          <MessageCircle size={13} color={colors.info} />
          <Text color="gray600" numberOfLines={2} style={duoCardText.footer}>
            {chat.title}
          </Text>
        </>
      }
    >
      <Summary chat={chat} />
    </DuoCard>
  );
}

/**
 * Used twice: as the limit of lines and for the reserved height. At a font scale of 1.2 the room
 * is 3 × 1.2 = 3.6 unscaled line heights, so enlarged text still fits.
 */
const LINES = 3;

function Summary({ chat: { record, hasFailed } }: { chat: RecentChat }) {
  const { t } = useMobileCoreI18n();
  const { fontScale } = useWindowSize();
  const texts = record ? topicTexts(record, t) : [];
  const { index, opacity } = useFadeRotation(texts.length);
  // The card keeps its height while its texts take turns.
  const room = { minHeight: LINES * duoCardText.body.lineHeight * fontScale };
  // A failure is left out here, since without a record the spinner would otherwise turn for ever
  // in place of the error text.
  if (!record && !hasFailed) {
    return (
      <View style={[room, { alignItems: "flex-start", paddingTop: 4 }]}>
        <Spinner size="small" color="info" />
      </View>
    );
  }
  // An index with no text, as with an empty list, falls back to the offer of a free conversation.
  return (
    <Animated.View style={[room, { opacity }]}>
      <Text numberOfLines={LINES} style={duoCardText.body}>
        {hasFailed ? t("core_load_failed") : (texts[index] ?? t("recent_modal_free"))}
      </Text>
    </Animated.View>
  );
}

/** One text for all that the learner did, and one for each other topic. */
function topicTexts(record: RecentActivity, t: Translator): string[] {
  const { topics } = recentChoices(record);
  const isExtra = ({ kind }: RecentActivityItem) => OPS_TOPIC_KINDS.includes(kind);
  // With own topics A and B and an extra topic C the result is "A | B", "C", so two texts take
  // turns. With C alone it is just "C", and no empty first text is shown.
  const own = topics.filter((topic) => !isExtra(topic)).map((topic) => recentText(topic, t));
  const extra = topics.filter(isExtra).map((topic) => recentText(topic, t));
  return own.length > 0 ? [own.join(" | "), ...extra] : extra;
}
