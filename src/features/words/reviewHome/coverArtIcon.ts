import type { LucideIcon } from "lucide-react-native";
import Book from "lucide-react-native/icons/book";
import BookMarked from "lucide-react-native/icons/book-marked";
import BookOpen from "lucide-react-native/icons/book-open";
import Brain from "lucide-react-native/icons/brain";
import Briefcase from "lucide-react-native/icons/briefcase";
import Globe from "lucide-react-native/icons/globe";
import GraduationCap from "lucide-react-native/icons/graduation-cap";
import Landmark from "lucide-react-native/icons/landmark";
import Languages from "lucide-react-native/icons/languages";
import Leaf from "lucide-react-native/icons/leaf";
import Library from "lucide-react-native/icons/library";
import Luggage from "lucide-react-native/icons/luggage";
import MapIcon from "lucide-react-native/icons/map";
import Notebook from "lucide-react-native/icons/notebook";
import Pencil from "lucide-react-native/icons/pencil";
import Plane from "lucide-react-native/icons/plane";
import Puzzle from "lucide-react-native/icons/puzzle";
import Rocket from "lucide-react-native/icons/rocket";
import Ruler from "lucide-react-native/icons/ruler";
import School from "lucide-react-native/icons/school";
import Sprout from "lucide-react-native/icons/sprout";
import Star from "lucide-react-native/icons/star";
import Stethoscope from "lucide-react-native/icons/stethoscope";
import Target from "lucide-react-native/icons/target";
import TrendingUp from "lucide-react-native/icons/trending-up";
import Waves from "lucide-react-native/icons/waves";
import { textHash } from "@/data/textHash";
import type { ShelfLexicon } from "./coverMark";

/** What a wordbook is for, told by its code and name; the first that fits counts. */
const PURPOSES: [RegExp, LucideIcon][] = [
  [/toefl|托福/, GraduationCap],
  [/ielts|雅思/, Globe],
  [/toeic/, Plane],
  [/\bgmat\b/, TrendingUp],
  [/\bgre\b/, Brain],
  [/\bsat\b/, Ruler],
  [/\bbec\b|business|商务/, Briefcase],
  [/考研|kaoyan|postgrad/, Target],
  [/高考|gaokao/, Pencil],
  [/中考|zhongkao/, Notebook],
  [/\bcet\b|cet-?[46]|四六级/, School],
  [/\btem\b|tem-?[48]|专[四八]/, Landmark],
  [/travel|旅行|旅游/, Luggage],
  [/medical|医学/, Stethoscope],
];

const BANDS: Record<string, LucideIcon> = {
  A1: Sprout,
  A2: Leaf,
  B1: BookOpen,
  B2: BookMarked,
  C1: Book,
  C2: Library,
};

const OTHERS = [Library, BookOpen, Puzzle, Languages, Rocket, Star, MapIcon, Waves] as const;

/** The large picture behind the title while a wordbook is chosen. */
export function coverArtIcon({
  code,
  name,
  cefrBand = "",
}: Pick<ShelfLexicon, "code" | "name" | "cefrBand">): LucideIcon {
  const text = `${code} ${name}`.toLowerCase();
  const purpose = PURPOSES.find(([pattern]) => pattern.test(text));
  return (
    purpose?.[1] ?? BANDS[cefrBand.trim().toUpperCase()] ?? OTHERS[textHash(code) % OTHERS.length] ?? Library
  );
}
