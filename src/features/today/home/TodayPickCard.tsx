/*
 * Shows the article of the day as a compact duo card or as the full card, both from the same
 * article props. The compact form has two states: while the article is pending it shows a spinner
 * and a note with no footer, and afterwards the titles with level and reading time.
 */
import { View } from "react-native";
import { CefrChip } from "@/features/articles/CefrChip";
import { readingMinutes } from "@/features/articles/readingMinutes";
import { inLearningLanguage } from "@/features/words/learningLanguage";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useDeviceClass } from "@/theme/deviceClass";
import { useTheme } from "@/theme/ThemeProvider";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { DuoCard, duoCardText } from "./DuoCard";
import { TodayPickFullCard } from "./TodayPickFullCard";
import { type TodayPickCardProps, usePickCard } from "./usePickCard";

/** The article of the day. */
export function TodayPickCard({ compact = false, ...article }: TodayPickCardProps) {
  return compact ? <CompactCard {...article} /> : <TodayPickFullCard {...article} />;
}

function CompactCard(article: TodayPickCardProps) {
  const { t } = useMobileCoreI18n();
  const { isDark } = useTheme();
  const { isPhone } = useDeviceClass();
  // A missing word count is taken as 0, and the reading time is drawn just when the minutes come
  // out above 0.
  const { pending, difficultyCode, wordCount = 0 } = article;
  const minutes = readingMinutes(wordCount);
  const titles = joinTitles(article);
  // The hook's props are spread first, so the colours, the footer and the content given after them
  // win over any of the same name.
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
          <Text size={isPhone ? "xs" : "sm"} weight="semibold" lineFactor={1.4} numberOfLines={3}>
            {t("today_pick_generating")}
          </Text>
        </View>
      ) : (
        <Text {...inLearningLanguage(titles)} numberOfLines={3} style={duoCardText.body}>
          {titles}
        </Text>
      )}
    </DuoCard>
  );
}

/** Both titles where they differ. */
function joinTitles({ title = "", originalTitle = "" }: TodayPickCardProps): string {
  // Trimming comes before the comparison, so "Calm" and " Calm " count as one title and give
  // "Calm". The titles "A" and "B" give "A · B", and an empty title with the original "B" gives
  // "B" without a separator.
  const [own, original] = [title.trim(), originalTitle.trim()];
  return [own, original === own ? "" : original].filter(Boolean).join(" · ") || title;
}
