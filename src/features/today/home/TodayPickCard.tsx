import { View } from "react-native";
import { CefrChip } from "@/features/articles/CefrChip";
import { readingMinutes } from "@/features/articles/readingMinutes";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useDeviceClass } from "@/theme/deviceClass";
import { useTheme } from "@/theme/ThemeProvider";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { DuoCard, duoCardText } from "./DuoCard";
import { TodayPickFullCard } from "./TodayPickFullCard";

export interface TodayPickCardProps {
  /** The article is still being written. */
  pending?: boolean;
  /** A recommended article stands in for the one that would be written. */
  fallback?: boolean;
  title?: string;
  originalTitle?: string;
  difficultyCode?: string;
  wordCount?: number;
  learningWordHits?: number;
  coverKind?: string;
  coverEmoji?: string;
  coverImageUrl?: string;
  coverPalette?: string;
  read?: boolean;
  /** why this article was chosen */
  reason?: string;
  /** of the tutor who says so */
  personaInitial?: string;
  onPress?: () => void;
  compact?: boolean;
}

/** What both forms of the card call it, and when it can be opened. */
export function usePickCard({ pending, fallback, title, onPress }: TodayPickCardProps) {
  const { t } = useMobileCoreI18n();
  const heading = t(fallback ? "today_pick_fallback_title" : "today_pick_title");
  const open = pending ? undefined : onPress;
  return {
    heading,
    label: title ? `${heading}：${title}` : heading,
    onPress: open,
    analyticsTarget: open && (fallback ? "daily_pick_fallback" : "daily_pick"),
  } as const;
}

/** The article of the day. */
export function TodayPickCard({ compact = false, ...article }: TodayPickCardProps) {
  return compact ? <CompactCard {...article} /> : <TodayPickFullCard {...article} />;
}

function CompactCard(article: TodayPickCardProps) {
  const { t } = useMobileCoreI18n();
  const { isDark } = useTheme();
  const { isPhone } = useDeviceClass();
  const { pending, difficultyCode, wordCount = 0 } = article;
  const minutes = readingMinutes(wordCount);
  return (
    <DuoCard
      {...usePickCard(article)}
      color="cardRecommendBg"
      signColor={isDark ? "#F5D77A" : "#8A5A00"}
      footer={
        pending ? null : (
          <>
            <CefrChip code={difficultyCode} />
            {minutes > 0 ? (
              <Text color="gray600" numberOfLines={1} style={duoCardText.footer}>
                {t("recommend_card_minutes", { minutes })}
              </Text>
            ) : null}
          </>
        )
      }
    >
      {pending ? (
        <View style={{ gap: 10, alignItems: "flex-start", paddingTop: 4 }}>
          <Spinner size="small" />
          <Text size={isPhone ? "xs" : "sm"} weight="semibold" lineFactor={1.4} numberOfLines={2}>
            {t("today_pick_generating")}
          </Text>
        </View>
      ) : (
        <Text numberOfLines={3} style={duoCardText.body}>
          {joinTitles(article)}
        </Text>
      )}
    </DuoCard>
  );
}

/** Both titles where they differ. */
function joinTitles({ title = "", originalTitle = "" }: TodayPickCardProps): string {
  const [own, original] = [title.trim(), originalTitle.trim()];
  return [own, original === own ? "" : original].filter(Boolean).join(" · ") || title;
}
