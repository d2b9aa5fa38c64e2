/*
 * Lays the row of article segments into a sticky bar; the segments and their handler go to the
 * row, and the remaining props go to the bar untouched.
 */
import { PageContainer } from "@/ui/PageContainer";
import { StickyHeroBar, type StickyHeroBarProps } from "@/ui/StickyHeroBar";
import { type ArticlesSegment, ArticlesSegmentRow } from "./ArticlesSegmentRow";

interface ArticlesStickyTabsProps extends StickyHeroBarProps {
  segments: ArticlesSegment[];
  onSelectSegment: (key: ArticlesSegment["key"]) => void;
}

/** The segments stay in reach once the hero has scrolled away. */
export function ArticlesStickyTabs({ segments, onSelectSegment, ...bar }: ArticlesStickyTabsProps) {
  // The color stands after the spread, so it wins over one that came in with the bar's props.
  return (
    <StickyHeroBar {...bar} color="articlesHeroBg">
      <PageContainer inset>
        <ArticlesSegmentRow segments={segments} onSelect={onSelectSegment} />
      </PageContainer>
    </StickyHeroBar>
  );
}
