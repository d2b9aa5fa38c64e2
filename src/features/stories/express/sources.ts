/*
 * Maps each source to its icon, picture and message keys. The texts are keys rather than words, so
 * whoever shows them translates them. The lookup takes any string, because the source in a server
 * answer is read as plain text.
 */
import type { LucideIcon } from "lucide-react-native";
import ArrowLeftRight from "lucide-react-native/icons/arrow-left-right";
import Lightbulb from "lucide-react-native/icons/lightbulb";
import Sparkles from "lucide-react-native/icons/sparkles";
import WandSparkles from "lucide-react-native/icons/wand-sparkles";
import type { MessageKey } from "@/i18n/messages";
import { entryOf } from "@/services/entryOf";
import type { ExpressSource } from "./api";

interface SourceLook {
  icon: LucideIcon;
  label: MessageKey;
  description: MessageKey;
  /**
   * An asset number, which is what React Native's bundler gives for a required picture, not a
   * path.
   */
  picture: number;
}

/**
 * Typed by the whole union: a new source does not compile until it has an entry here.
 */
const SOURCES: Record<ExpressSource, SourceLook> = {
  word: {
    icon: WandSparkles,
    label: "express_source_word",
    description: "express_source_word_desc",
    picture: require("@/assets/express/word.svg"),
  },
  topic: {
    icon: Lightbulb,
    label: "express_source_topic",
    description: "express_source_topic_desc",
    picture: require("@/assets/express/topic.svg"),
  },
  voice_native: {
    icon: ArrowLeftRight,
    label: "express_source_voice_native",
    description: "express_source_voice_native_desc",
    picture: require("@/assets/express/voice-native.svg"),
  },
  voice_target: {
    icon: Sparkles,
    label: "express_source_voice_target",
    description: "express_source_voice_target_desc",
    picture: require("@/assets/express/voice-target.svg"),
  },
};

/** How a source looks and is called. One that the app does not know looks like the last. */
export const sourceLook = (source: string) => entryOf(SOURCES, source) ?? SOURCES.voice_target;
