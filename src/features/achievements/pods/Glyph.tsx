/*
 * Draws a sign by its name, in the size and colour asked for. A table ties the names to icon
 * components, and the type of the names is derived from its keys, so a new sign takes an import
 * and an entry and the type follows. The icons are imported one by one from their own paths, so a
 * bundler need not take in the whole set. The boxing glove is the app's own drawing and is given
 * the same props as the rest.
 */
import Anchor from "lucide-react-native/icons/anchor";
import Book from "lucide-react-native/icons/book";
import BookOpen from "lucide-react-native/icons/book-open";
import Calendar from "lucide-react-native/icons/calendar";
import Coffee from "lucide-react-native/icons/coffee";
import Crown from "lucide-react-native/icons/crown";
import Droplets from "lucide-react-native/icons/droplets";
import Eye from "lucide-react-native/icons/eye";
import Fish from "lucide-react-native/icons/fish";
import Flag from "lucide-react-native/icons/flag";
import Flame from "lucide-react-native/icons/flame";
import Footprints from "lucide-react-native/icons/footprints";
import Heart from "lucide-react-native/icons/heart";
import Laugh from "lucide-react-native/icons/laugh";
import Medal from "lucide-react-native/icons/medal";
import Moon from "lucide-react-native/icons/moon";
import Rocket from "lucide-react-native/icons/rocket";
import Sailboat from "lucide-react-native/icons/sailboat";
import Smile from "lucide-react-native/icons/smile";
import Sparkles from "lucide-react-native/icons/sparkles";
import Star from "lucide-react-native/icons/star";
import Sun from "lucide-react-native/icons/sun";
import TrendingUp from "lucide-react-native/icons/trending-up";
import Trophy from "lucide-react-native/icons/trophy";
import UserMinus from "lucide-react-native/icons/user-minus";
import UserPlus from "lucide-react-native/icons/user-plus";
import Users from "lucide-react-native/icons/users";
import Zap from "lucide-react-native/icons/zap";
import type { ColorValue } from "react-native";
import { BoxingGlove } from "@/ui/drawings/BoxingGlove";

/** The signs of pods, by the names that emblems, stickers and events know them by. */
const GLYPHS = {
  fire: Flame,
  flash: Zap,
  star: Star,
  rocket: Rocket,
  flag: Flag,
  book: Book,
  "book-open-variant": BookOpen,
  heart: Heart,
  "emoticon-happy-outline": Smile,
  "star-four-points": Sparkles,
  eye: Eye,
  coffee: Coffee,
  "trending-up": TrendingUp,
  "emoticon-excited-outline": Laugh,
  crown: Crown,
  water: Droplets,
  "weather-sunny": Sun,
  "account-group": Users,
  calendar: Calendar,
  "weather-night": Moon,
  "shoe-print": Footprints,
  "account-plus": UserPlus,
  "account-minus": UserMinus,
  medal: Medal,
  trophy: Trophy,
  fish: Fish,
  anchor: Anchor,
  "sail-boat": Sailboat,
  "boxing-glove": BoxingGlove,
};

/**
 * A name that arrives as plain text has to be matched to one of these keys first. For any other,
 * the lookup would give undefined, and React throws when it is asked to render that.
 */
export type GlyphName = keyof typeof GLYPHS;

interface GlyphProps {
  name: GlyphName;
  size: number;
  color: ColorValue;
  /** Its shape is filled as well. */
  filled?: boolean;
}

export function Glyph({ name, size, color, filled = false }: GlyphProps) {
  const Icon = GLYPHS[name];
  // Spreading false adds nothing, so without filled the icon gets no fill prop at all and keeps
  // its own default, which for the lucide icons is a bare outline.
  return <Icon size={size} color={color} {...(filled && { fill: color })} />;
}
