/*
 * Holds the table of Lab features and picks those to show now. visibleLabFeatures sets the table
 * against the state of the league and the server's flags, and hands out copies in table order with
 * beta settled. labFeatureToneColors turns a feature's tone into the two colours of its card.
 */
import type { LucideIcon } from "lucide-react-native";
import BookOpen from "lucide-react-native/icons/book-open";
import Compass from "lucide-react-native/icons/compass";
import Gauge from "lucide-react-native/icons/gauge";
import Mic from "lucide-react-native/icons/mic";
import MicVocal from "lucide-react-native/icons/mic-vocal";
import PenLine from "lucide-react-native/icons/pen-line";
import Trophy from "lucide-react-native/icons/trophy";
import type { toLabFeatureFlagMap } from "@/data/featureFlags";
import type { MessageKey } from "@/i18n/messages";
import type { ThemeColors } from "@/theme/colors";

/**
 * Each tone needs two theme colours, one under its own name and one with Subtle added.
 */
type LabFeatureTone = "success" | "info" | "accent" | "warning" | "purple";
export type LabFeatureGroup = "assess" | "extend" | "more";
export type LabFeatureFlagMap = NonNullable<ReturnType<typeof toLabFeatureFlagMap>>;

export interface LabFeature {
  /**
   * Must be unique, as it is the React key of the card. It also finds the flag where flagKey is
   * absent.
   */
  key: string;
  icon: LucideIcon;
  titleKey: MessageKey;
  route: "WordSnapLibrary" | "AssessmentHub" | "DramaReading" | "Speaking" | "Express" | "League" | "Guide";
  tone: LabFeatureTone;
  group: LabFeatureGroup;
  /** A flag of the server knows better. */
  beta?: boolean;
  /** The server's name for it, where that differs. */
  flagKey?: string;
  /** Shows only while this is open. */
  gate?: "league";
  /**
   * Stronger than a flag: one that is enabled does not bring the feature back.
   */
  hidden?: boolean;
}

/**
 * The order here is the order of the cards within a group.
 */
export const LAB_FEATURES: LabFeature[] = [
  {
    key: "wordsnap",
    icon: MicVocal,
    titleKey: "wordsnap_name",
    route: "WordSnapLibrary",
    tone: "success",
    group: "assess",
    beta: true,
  },
  {
    key: "assessment",
    icon: Gauge,
    titleKey: "assessment_title",
    route: "AssessmentHub",
    tone: "info",
    group: "assess",
    beta: true,
  },
  {
    key: "drama_reading",
    icon: BookOpen,
    titleKey: "nav_drama_reading",
    route: "DramaReading",
    tone: "accent",
    group: "extend",
    beta: true,
    flagKey: "reading",
  },
  {
    key: "speaking",
    icon: Mic,
    titleKey: "nav_speaking",
    route: "Speaking",
    tone: "accent",
    group: "extend",
    beta: true,
  },
  {
    key: "express",
    icon: PenLine,
    titleKey: "nav_express",
    route: "Express",
    tone: "success",
    group: "extend",
    beta: true,
  },
  {
    key: "league",
    icon: Trophy,
    titleKey: "league_title",
    route: "League",
    tone: "warning",
    group: "more",
    beta: true,
    gate: "league",
  },
  {
    key: "guide",
    icon: Compass,
    titleKey: "guide_title",
    route: "Guide",
    tone: "purple",
    group: "more",
    hidden: true,
  },
];

/** What can be tried now. Flags that have not come take nothing away. */
export function visibleLabFeatures(open: { league: boolean }, flags?: LabFeatureFlagMap): LabFeature[] {
  return LAB_FEATURES.flatMap((feature) => {
    // For drama_reading this looks up "reading"; a flag called "drama_reading" has no effect.
    const flag = flags?.[feature.flagKey ?? feature.key];
    // Only an explicit false takes a feature away, so a missing flag leaves it in. A gate must be
    // open whatever the flag says.
    if (feature.hidden || (feature.gate && !open[feature.gate]) || flag?.enabled === false) return [];
    // A copy, so the shared table keeps its own beta for the next call. Where a flag exists its
    // beta wins, even when it is false.
    return [{ ...feature, beta: flag ? flag.beta : feature.beta }];
  });
}

/**
 * "success" gives successSubtle as the background and success as the foreground.
 */
export function labFeatureToneColors(tone: LabFeatureTone, colors: ThemeColors): { bg: string; fg: string } {
  return { bg: colors[`${tone}Subtle`], fg: colors[tone] };
}
