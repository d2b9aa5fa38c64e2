/*
 * Shows the curated feed: a row of category names with a button for the preferences, and below it
 * the articles of the chosen category. The feed query brings the first page of each category,
 * while useFurtherPages keeps the later ones by category id, and Category joins the two. The
 * recommended category is handed to RecommendedTab instead. Further pages belong to the first page
 * they were loaded after, so they are dropped when the language, the space, the level or the saved
 * preferences change.
 */
import SlidersHorizontal from "lucide-react-native/icons/sliders-horizontal";
import { useEffect, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useCachedSettings } from "@/data/useCachedSettings";
import { withoutRepeats } from "@/data/withoutRepeats";
import {
  type Favorites,
  useCuratedFeedQuery,
  usePrefetchDailyRecommend,
  useRefreshCuratedFeed,
} from "@/features/articles/queries";
import { useArticleTranslationScope } from "@/features/articles/useArticleTranslation";
import { CATEGORY_PAGE_SIZE, type FurtherPages, useFurtherPages } from "@/features/articles/useFurtherPages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { AppCard } from "@/ui/controls/AppCard";
import { ControlText } from "@/ui/controls/ControlText";
import { PressableScale } from "@/ui/controls/PressableScale";
import { EmptyState } from "@/ui/EmptyState";
import { FadeInView } from "@/ui/moving/FadeInView";
import { useRefetchOnFocus } from "@/ui/useRefetchOnFocus";
import { FeedCard } from "./FeedCard";
import { FeedFailed } from "./FeedFailed";
import { type CuratedSection, RECOMMENDED_ALBUM_SLUG } from "./feedsApi";
import { RecommendationSettingsSheet } from "./RecommendationSettingsSheet";
import { RECOMMENDED_DAYS, RecommendedTab } from "./RecommendedTab";

/**
 * Milliseconds between the fade-in of one card and that of the next.
 */
const CARD_DELAY = 60;
/**
 * Used twice with opposite signs, as padding inside the strip of names and as negative margin
 * around it, so the names keep their place. It equals the hitSlop of a name.
 */
const NAME_MARGIN = 8;

/** The articles of the server, a category at a time; the first are the recommendations of each day. */
export function CuratedFeedSection(favorites: Favorites) {
  const styles = useThemedStyles(createStyles);
  const { data: feed, isError, isStale, refetch } = useCuratedFeedQuery();
  usePrefetchDailyRecommend(RECOMMENDED_DAYS);
  useRefetchOnFocus(refetch, true, isStale);
  // Undefined until the feed has arrived; the first category is then taken.
  const [chosenId, setChosenId] = useState<number>();
  const [isChoosingPreferences, setIsChoosingPreferences] = useState(false);
  // Counts the saves of the preferences. A counter gives RecommendedTab a new value after each
  // save, which a flag that stays true would not.
  const [resetSignal, setResetSignal] = useState(0);
  const { pages, handleLoadMore, dropAll } = useFurtherPages();
  const refreshFeed = useRefreshCuratedFeed();
  const { locale } = useMobileCoreI18n();
  const { locale: supportLocale, space } = useArticleTranslationScope();
  const { proficiencyLevel } = useCachedSettings();
  // The first pages come anew, in another language or in another order: the further ones no longer go with them.
  useEffect(dropAll, [locale, supportLocale, space, proficiencyLevel]);

  const sections = feed?.sections ?? [];
  // A chosen category that is no longer in the feed gives way to the first one. The state is then
  // set while rendering: React renders again at once, and as the id now matches, it is not set a
  // second time. Without that condition the rendering would not end.
  const section = sections.find(({ category }) => category.id === chosenId) ?? sections[0];
  // A category that has gone does not take the learner away when it comes back.
  if (section && section.category.id !== chosenId) setChosenId(section.category.id);

  // A save that leaves proficiencyLevel as it was does not set off the effect above, so the
  // further pages are dropped here as well. That comes before the wait for the new feed, so old
  // further pages do not stand below a new first page.
  async function handlePrefsSaved() {
    dropAll();
    setResetSignal((signal) => signal + 1);
    await refreshFeed();
  }

  // A failure shows only while there is no feed at all; when a later fetch fails, the articles
  // already loaded stay on view. This return has to stay below the hooks, which must run in the
  // same order in every render.
  if (!feed) return isError ? <FeedFailed onRetry={refetch} /> : null;
  // The key gives each category its own Category, so that after a switch the cards are mounted
  // anew and fade in from the first. With an empty feed there is no section, and Category draws
  // its blank card.
  return (
    <View style={styles.section}>
      {sections.length > 0 ? (
        <CategoryRow
          sections={sections}
          selectedId={section?.category.id}
          onSelect={setChosenId}
          onOpenPreferences={() => setIsChoosingPreferences(true)}
        />
      ) : null}
      {section?.category.slug === RECOMMENDED_ALBUM_SLUG ? (
        <RecommendedTab resetSignal={resetSignal} {...favorites} />
      ) : (
        <Category
          key={section?.category.id}
          section={section}
          further={section && pages[section.category.id]}
          onLoadMore={handleLoadMore}
          favorites={favorites}
        />
      )}
      <RecommendationSettingsSheet
        visible={isChoosingPreferences}
        onClose={() => setIsChoosingPreferences(false)}
        onSaved={handlePrefsSaved}
      />
    </View>
  );
}

/**
 * The row keeps no choice of its own: it marks the selectedId it is given and reports a press by
 * the category's id.
 */
interface CategoryRowProps {
  sections: CuratedSection[];
  selectedId?: number;
  onSelect: (categoryId: number) => void;
  onOpenPreferences: () => void;
}

function CategoryRow({ sections, selectedId, onSelect, onOpenPreferences }: CategoryRowProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  // The preferences button stands outside the ScrollView, so it stays in place while the names
  // scroll.
  return (
    <View style={styles.row}>
      <ScrollView
        horizontal
        accessibilityRole="tablist"
        showsHorizontalScrollIndicator={false}
        style={styles.nameStrip}
        contentContainerStyle={styles.names}
      >
        {sections.map(({ category: { id, name } }) => (
          <PressableScale
            key={id}
            accessibilityRole="tab"
            accessibilityState={{ selected: id === selectedId }}
            scaleTo={0.96}
            hitSlop={8}
            onPress={() => onSelect(id)}
          >
            <ControlText style={[styles.name, id === selectedId && styles.selectedName]}>{name}</ControlText>
          </PressableScale>
        ))}
      </ScrollView>
      <PressableScale
        accessibilityRole="button"
        accessibilityLabel={t("recommend_pref_title")}
        scaleTo={0.9}
        hitSlop={8}
        onPress={onOpenPreferences}
        containerStyle={styles.preferences}
      >
        <SlidersHorizontal size={18} color={colors.textSecondary} />
      </PressableScale>
    </View>
  );
}

/**
 * `section` is missing when the feed has no categories, and `further` until later pages of this
 * category are known.
 */
interface CategoryProps {
  section?: CuratedSection;
  further?: FurtherPages;
  onLoadMore: (categoryId: number) => void;
  favorites: Favorites;
}

function Category({ section, further, onLoadMore, favorites }: CategoryProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const first = section?.articles ?? [];
  // An existing category without articles says so in words; without a category the card stays
  // empty, as there is nothing to speak of.
  if (!section || first.length === 0) {
    return (
      <AppCard style={styles.empty}>
        {section ? <EmptyState title={t("core_no_recommendations_yet")} /> : null}
      </AppCard>
    );
  }
  // Before any further page is known, a full first page is taken as a sign that more may follow,
  // and a shorter one as the end. Once `further` exists, its own answer counts, even when it is
  // false.
  const hasMore = further?.hasMore ?? first.length >= CATEGORY_PAGE_SIZE;
  // The first page can be fetched again while the further ones stay, so an article may stand in
  // both. Repeats have to go, because the id serves as the React key of the card. The first page
  // comes first and keeps its order.
  const articles = withoutRepeats([...first, ...(further?.articles ?? [])]);
  // The delay starts again with each page length: the third card waits 2 × 60 = 120 ms, and so
  // does the third card after a full page. Repeats that were dropped shift these positions a
  // little, which touches nothing but the timing.
  return (
    <View style={styles.articles}>
      {articles.map((article, position) => (
        // A page that came later does not wait for the cards of the earlier ones.
        <FadeInView key={article.id} delay={(position % CATEGORY_PAGE_SIZE) * CARD_DELAY}>
          <FeedCard id={article.id} article={article} {...favorites} />
        </FadeInView>
      ))}
      {hasMore ? (
        <PressableScale
          accessibilityRole="button"
          accessibilityState={{ busy: further?.isLoading }}
          onPress={() => onLoadMore(section.category.id)}
          style={styles.more}
          containerStyle={styles.morePill}
        >
          <ControlText style={styles.moreLabel}>
            {t(further?.isLoading ? "core_loading" : "core_load_more")}
          </ControlText>
        </PressableScale>
      ) : null}
    </View>
  );
}

/**
 * `selectedName` is laid over `name` and changes size, weight and colour but not the lineHeight of
 * 36, so the row keeps its height when another category is chosen. The negative margin of
 * `nameStrip` is lifted on the right, where it would otherwise reach into the gap before the
 * preferences button.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    section: { gap: 12 },
    row: { flexDirection: "row", alignItems: "center", gap: spacing.sm },
    // What scrolls is cut off at its edge: the focus and the touch area of a name need room about it.
    nameStrip: { margin: -NAME_MARGIN, marginRight: 0 },
    names: { alignItems: "center", gap: 18, padding: NAME_MARGIN, paddingRight: spacing.md },
    name: {
      fontSize: typography.fontSize.sm,
      lineHeight: 36,
      fontWeight: typography.fontWeight.semibold,
      color: colors.textSecondary,
    },
    selectedName: {
      fontSize: typography.fontSize.lg,
      fontWeight: typography.fontWeight.extrabold,
      color: colors.textPrimary,
    },
    preferences: {
      width: 36,
      height: 36,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: 18,
      backgroundColor: colors.surface,
    },
    empty: { minHeight: 180 },
    articles: { gap: 12 },
    more: { alignSelf: "center" },
    morePill: {
      minHeight: 44,
      justifyContent: "center",
      paddingHorizontal: spacing.lg,
      borderRadius: radius.full,
      backgroundColor: colors.surface,
    },
    moreLabel: {
      fontSize: typography.fontSize.sm,
      fontWeight: typography.fontWeight.semibold,
      color: colors.accentDark,
    },
  });
