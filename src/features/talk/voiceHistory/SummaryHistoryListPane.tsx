/*
 * Lists summed-up conversations, with one tutor or with all, and passes the tapped item to the
 * caller. Two queries feed it: the summaries, held back until the pane is active, and the
 * learner's own tutors, which only help to find the portraits, so the list doesn't wait for them.
 */
import { resolvePersonaAvatar } from "@/features/tutors/avatars";
import { PersonaAvatarImage } from "@/features/tutors/PersonaAvatarImage";
import { useCustomPersonas } from "@/features/tutors/queries";
import type { SummaryListItem } from "@/features/tutors/voiceRecords";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { Text } from "@/ui/controls/Text";
import { useNow } from "@/ui/useNow";
import { ConversationCard } from "./ConversationCard";
import { HistoryList } from "./HistoryList";
import { useSummaryHistory } from "./queries";
import { formatSessionDate } from "./sessionDates";

interface SummaryHistoryListPaneProps {
  /** Without one: the conversations with all tutors. */
  personaKey?: string;
  /** False until it is first looked at. */
  active: boolean;
  onOpenSummary: (item: SummaryListItem) => void;
}

/** The latest conversations that a tutor has summed up. */
export function SummaryHistoryListPane({ personaKey, active, onOpenSummary }: SummaryHistoryListPaneProps) {
  const { t, locale } = useMobileCoreI18n();
  const now = useNow();
  const { data: ownTutors } = useCustomPersonas();
  const { data, isFetching, isError, refetch } = useSummaryHistory(personaKey, { enabled: active });
  // Loading and refreshing both follow isFetching, so a repeated load sets both flags, not just
  // the first one. The failure is withheld during a fetch, so an old error doesn't stand beside
  // the retry that may clear it.
  return (
    <HistoryList
      title={t("voice_history_title")}
      items={data?.summaries ?? []}
      renderItem={(item) => (
        <ConversationCard
          date={formatSessionDate(item.created_at, now, locale, t)}
          turns={t("core_voice_list_turns", { count: item.round_count })}
          summary={item.summary_text}
          portrait={
            <PersonaAvatarImage
              source={resolvePersonaAvatar(item.persona_key ?? "", ownTutors)}
              style={disc}
            />
          }
          onPress={() => onOpenSummary(item)}
        />
      )}
      isLoading={isFetching}
      isRefreshing={isFetching}
      onRefresh={() => void refetch()}
      failure={isError && !isFetching ? t("core_voice_list_load_failed") : undefined}
      empty={{ title: t("core_voice_list_no_summaries"), hint: t("core_voice_list_no_summaries_hint") }}
      footer={
        <Text color="textTertiary" align="center">
          —
        </Text>
      }
    />
  );
}

/**
 * Half of 44 as the radius makes the portrait round.
 */
const disc = { width: 44, height: 44, borderRadius: 22 };
