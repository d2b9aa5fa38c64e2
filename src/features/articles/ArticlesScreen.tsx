import { type RouteProp, useNavigation, useRoute } from "@react-navigation/native";
import type { NativeStackNavigationProp } from "@react-navigation/native-stack";
import { useEffect, useRef, useState } from "react";
import { type FlatList, ScrollView, View } from "react-native";
import { CuratedFeedSection } from "@/features/articles/feeds/CuratedFeedSection";
import { FilterChips } from "@/features/articles/feeds/FilterChips";
import { ArticleFAB, FAB_CLEARANCE } from "@/features/articles/writing/ArticleFAB";
import { GenerateFromWordsModal } from "@/features/articles/writing/GenerateFromWordsModal";
import { PasteArticleModal } from "@/features/articles/writing/PasteArticleModal";
import { useArticleCreation } from "@/features/articles/writing/useArticleCreation";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ArticlesTabRoutes } from "@/routes";
import { useSideMargin } from "@/theme/deviceClass";
import { SCREEN_PADDING_H } from "@/theme/tokens";
import { Screen } from "@/ui/Screen";
import { useRefetchOnFocus } from "@/ui/useRefetchOnFocus";
import { useStickyBar } from "@/ui/useStickyBar";
import { ArticleCard } from "./ArticleCard";
import { ArticleList } from "./ArticleList";
import { ArticleMenu } from "./ArticleMenu";
import { ArticlesHero } from "./ArticlesHero";
import type { ArticlesSegment } from "./ArticlesSegmentRow";
import { ArticlesStickyTabs } from "./ArticlesStickyTabs";
import type { ArticleSummary } from "./api";
import { type ArticlesTabKey, isMineFilter, type MineFilter } from "./articleTabs";
import { useArticleList, useArticlesFollowLanguages, useFavorites } from "./queries";

export function ArticlesScreen() {
  const { t } = useMobileCoreI18n();
  const { params } = useRoute<RouteProp<ArticlesTabRoutes, "Articles">>();
  const { setParams } = useNavigation<NativeStackNavigationProp<ArticlesTabRoutes, "Articles">>();
  const { navigate } = useNavigation();
  const sideMargin = useSideMargin();

  const [tab, setTab] = useState<ArticlesTabKey>("recommend");
  const [mineFilter, setMineFilter] = useState<MineFilter>("all");
  const [menuFor, setMenuFor] = useState<ArticleSummary | null>(null);
  const feed = useRef<ScrollView>(null);
  const list = useRef<FlatList<ArticleSummary>>(null);
  const stickyBar = useStickyBar();
  const creation = useArticleCreation();

  const showsFeed = tab === "recommend";
  const articles = useArticleList(showsFeed ? "all" : tab);
  const favorites = useFavorites();
  const { isFavorite, toggleFavorite } = favorites;
  useRefetchOnFocus(articles.refetch, true, articles.isStale);
  useArticlesFollowLanguages();

  function showTab(next: ArticlesTabKey) {
    if (isMineFilter(next)) setMineFilter(next);
    setTab(next);
  }

  function handleSelectTab(next: ArticlesTabKey) {
    showTab(next);
    feed.current?.scrollTo({ y: 0, animated: false });
    list.current?.scrollToOffset({ offset: 0, animated: false });
    stickyBar.hide();
  }

  // The other view scrolls now, and starts at its top.
  useEffect(stickyBar.hide, [showsFeed]);

  useEffect(() => {
    if (!params?.tab && !params?.openCreate) return;
    if (params.tab) showTab(params.tab);
    if (params.openCreate === "words") creation.openWordsSheet();
    // Whoever comes back later does not ask for them again.
    setParams({ tab: undefined, openCreate: undefined });
  }, [params]);

  const segments: ArticlesSegment[] = [
    { key: "recommend", label: t("articles_tab_recommend"), active: tab === "recommend" },
    { key: "mine", label: t("articles_tab_mine"), active: isMineFilter(tab) },
    { key: "collect", label: t("core_favorites"), active: tab === "collect" },
  ];
  const handleSelectSegment = (key: ArticlesSegment["key"]) =>
    handleSelectTab(key === "mine" ? mineFilter : key);

  const open = ({ id, title }: ArticleSummary) => navigate("Reading", { articleId: id, title });
  const toggleCollect = ({ id }: ArticleSummary) => toggleFavorite(id);

  const header = (
    <View>
      <ArticlesHero
        title={t("nav_articles")}
        subtitle={t("articles_hero_subtitle")}
        segments={segments}
        onSelectSegment={handleSelectSegment}
        onHeightChange={stickyBar.handleHeroHeight}
      />
      {isMineFilter(tab) ? <FilterChips active={tab} onSelect={handleSelectTab} /> : null}
    </View>
  );
  const offersCreation = tab === "all" && articles.data?.pages[0]?.list.length === 0;
  const content = { flexGrow: 1, paddingBottom: offersCreation ? SCREEN_PADDING_H : FAB_CLEARANCE };

  return (
    <Screen
      bleed={["top", "bottom"]}
      overlay={
        <>
          <ArticlesStickyTabs
            segments={segments}
            onSelectSegment={handleSelectSegment}
            progress={stickyBar.progress}
            interactive={stickyBar.isShown}
            onLayout={stickyBar.handleBarLayout}
          />
          {offersCreation ? null : <ArticleFAB pendingKey={creation.pending} {...creation.actions} />}
          <PasteArticleModal {...creation.pasteSheet} />
          <GenerateFromWordsModal {...creation.wordsSheet} />
          {menuFor ? (
            <ArticleMenu
              key={menuFor.id}
              article={menuFor}
              collected={isFavorite(menuFor.id)}
              onToggleCollect={() => toggleFavorite(menuFor.id)}
              onGone={() => setMenuFor(null)}
            />
          ) : null}
        </>
      }
    >
      {showsFeed ? (
        <ScrollView
          ref={feed}
          onScroll={stickyBar.handleScroll}
          scrollEventThrottle={16}
          contentContainerStyle={content}
        >
          {header}
          <View style={{ paddingHorizontal: sideMargin }}>
            <CuratedFeedSection {...favorites} />
          </View>
        </ScrollView>
      ) : (
        <ArticleList
          ref={list}
          tab={tab}
          query={articles}
          header={header}
          sideMargin={sideMargin}
          createActions={creation.actions}
          onScroll={stickyBar.handleScroll}
          contentContainerStyle={content}
          renderArticle={(article) => (
            <ArticleCard
              article={article}
              collected={isFavorite(article.id)}
              onPress={open}
              onToggleCollect={toggleCollect}
              onMore={setMenuFor}
            />
          )}
        />
      )}
    </Screen>
  );
}
