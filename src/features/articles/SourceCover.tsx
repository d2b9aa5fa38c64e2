/*
 * Draws the cover of an own article as a glyph on a grey square, chosen from the article's source
 * and its read-later mark.
 */
import type { LucideIcon } from "lucide-react-native";
import BookmarkCheck from "lucide-react-native/icons/bookmark-check";
import Newspaper from "lucide-react-native/icons/newspaper";
import PenLine from "lucide-react-native/icons/pen-line";
import Sparkles from "lucide-react-native/icons/sparkles";
import { useTheme } from "@/theme/ThemeProvider";
import type { ArticleSummary } from "./api";
import { CoverSquare } from "./CoverSquare";

type Source = Pick<ArticleSummary, "source" | "from_later">;

const GLYPHS: Record<string, LucideIcon> = { ai: Sparkles, manual: PenLine, read_later: BookmarkCheck };

/**
 * The read-later mark goes before the source: `from_later` with source "ai" gives BookmarkCheck,
 * not Sparkles. A source that GLYPHS does not know, or none, falls to Newspaper.
 */
const resolveSourceGlyph = ({ source = "", from_later }: Source): LucideIcon =>
  from_later ? BookmarkCheck : (GLYPHS[source] ?? Newspaper);

/** Stands for the cover of an own article and says how it came about. */
export function SourceCover(article: Source) {
  const { colors } = useTheme();
  const Glyph = resolveSourceGlyph(article);
  return (
    <CoverSquare color={colors.gray100}>
      <Glyph size={24} color={colors.textSecondary} />
    </CoverSquare>
  );
}
