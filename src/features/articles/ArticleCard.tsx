import Ellipsis from "lucide-react-native/icons/ellipsis";
import { memo } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { formatDay } from "@/i18n/dates";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { HIT_SLOP_ICON_36 } from "@/theme/touch";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { PressableScale } from "@/ui/controls/PressableScale";
import { Text } from "@/ui/controls/Text";
import { ArticleCover } from "./ArticleCover";
import type { ArticleSummary } from "./api";
import { ARTICLE_CARD } from "./articleLook";
import { FavoriteStar } from "./FavoriteStar";
import { SourceCover } from "./SourceCover";

interface ArticleCardProps {
  article: ArticleSummary;
  collected: boolean;
  onPress: (article: ArticleSummary) => void;
  onToggleCollect: (article: ArticleSummary) => void;
  /** Shows what else can be done with it. */
  onMore: (article: ArticleSummary) => void;
}

/**
 * An article in the lists of one's own and of the favourites. The list draws its rows again whenever it scrolls on; a
 * card is drawn again only when one of its inputs is another.
 */
export const ArticleCard = memo(function ArticleCard({ article, collected, ...act }: ArticleCardProps) {
  const { t, locale } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { title, excerpt, created_at, word_count = 0 } = article;
  const meta = [
    formatDay(created_at, locale),
    word_count > 0 && t("articles_card_word_count", { count: word_count }),
  ];
  return (
    <View>
      <PressableScale
        accessibilityRole="button"
        accessibilityLabel={title || excerpt}
        onPress={() => act.onPress(article)}
        onLongPress={() => act.onMore(article)}
        containerStyle={styles.card}
      >
        {article.kind === "curated" ? (
          <ArticleCover
            kind={article.cover_kind}
            imageUrl={article.cover_image_url}
            emoji={article.cover_emoji}
            palette={article.cover_palette}
          />
        ) : (
          <SourceCover source={article.source} from_later={article.from_later} />
        )}
        <View style={styles.texts}>
          <View style={styles.metaLine}>
            <Text size="xs" color="textTertiary" numberOfLines={1}>
              {meta.filter(Boolean).join(" · ")}
            </Text>
          </View>
          <Text weight="bold" numberOfLines={2} lineFactor={1.3}>
            {title}
          </Text>
          {excerpt ? (
            <Text size="sm" color="textSecondary" numberOfLines={2} lineFactor={1.4}>
              {excerpt}
            </Text>
          ) : null}
        </View>
      </PressableScale>
      <View style={styles.buttons}>
        <FavoriteStar
          collected={collected}
          hitSlop={HIT_SLOP_ICON_36}
          onPress={() => act.onToggleCollect(article)}
          style={styles.button}
        />
        <AnalyticsPressable
          accessibilityRole="button"
          accessibilityLabel={t("core_more_actions")}
          hitSlop={HIT_SLOP_ICON_36}
          onPress={() => act.onMore(article)}
          style={dimsWhenPressed(styles.button)}
        >
          <Ellipsis size={18} color={colors.textTertiary} />
        </AnalyticsPressable>
      </View>
    </View>
  );
});

const BUTTON = 36;

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: { ...ARTICLE_CARD, backgroundColor: colors.surface },
    texts: { flex: 1, gap: 2 },
    // Beside the two buttons.
    metaLine: { minHeight: 24, justifyContent: "center", paddingRight: 2 * BUTTON },
    buttons: {
      position: "absolute",
      top: 6,
      right: spacing.xs,
      flexDirection: "row",
    },
    button: { width: BUTTON, height: BUTTON, alignItems: "center", justifyContent: "center" },
  });
