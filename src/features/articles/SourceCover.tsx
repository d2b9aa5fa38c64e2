import type { LucideIcon } from "lucide-react-native";
import BookmarkCheck from "lucide-react-native/icons/bookmark-check";
import Newspaper from "lucide-react-native/icons/newspaper";
import PenLine from "lucide-react-native/icons/pen-line";
import Sparkles from "lucide-react-native/icons/sparkles";
import { View } from "react-native";
import { useTheme } from "@/theme/ThemeProvider";
import { radius } from "@/theme/tokens";
import { COVER_SIZE } from "./ArticleCover";
import type { ArticleSummary } from "./api";

type Source = Pick<ArticleSummary, "source" | "from_later">;

const GLYPHS: Record<string, LucideIcon> = { ai: Sparkles, manual: PenLine, read_later: BookmarkCheck };

const resolveSourceGlyph = ({ source = "", from_later }: Source): LucideIcon =>
  from_later ? BookmarkCheck : (GLYPHS[source] ?? Newspaper);

/** Stands for the cover of an own article and says how it came about. */
export function SourceCover(article: Source) {
  const { colors } = useTheme();
  const Glyph = resolveSourceGlyph(article);
  return (
    <View
      aria-hidden
      style={{
        width: COVER_SIZE,
        height: COVER_SIZE,
        alignItems: "center",
        justifyContent: "center",
        borderRadius: radius.md,
        backgroundColor: colors.gray100,
      }}
    >
      <Glyph size={24} color={colors.textSecondary} />
    </View>
  );
}
