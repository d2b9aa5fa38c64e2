/*
 * Lets the learner choose what to talk about and start. Topics and the free conversation behave as
 * radio buttons over one value, chat.topic, while drills are checkboxes over the list chat.drills.
 * The choices live in the chat object and not in this component, so the start button needs no
 * arguments: startChosen is called on the same object that the rows have changed. Topic and drill
 * rows are drawn by one shared component.
 */
import type { LucideIcon } from "lucide-react-native";
import BookOpen from "lucide-react-native/icons/book-open";
import Bookmark from "lucide-react-native/icons/bookmark";
import CaseSensitive from "lucide-react-native/icons/case-sensitive";
import Check from "lucide-react-native/icons/check";
import Clapperboard from "lucide-react-native/icons/clapperboard";
import Flame from "lucide-react-native/icons/flame";
import MessageCircle from "lucide-react-native/icons/message-circle";
import RotateCcw from "lucide-react-native/icons/rotate-ccw";
import Sparkles from "lucide-react-native/icons/sparkles";
import Target from "lucide-react-native/icons/target";
import Tv from "lucide-react-native/icons/tv";
import User from "lucide-react-native/icons/user";
import Waves from "lucide-react-native/icons/waves";
import { ScrollView, StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { Translator } from "@/i18n/messages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { PrimaryBar } from "@/ui/controls/PrimaryBar";
import { Text } from "@/ui/controls/Text";
import {
  FREE_TOPIC,
  type RecentActivityItem,
  recentChoices,
  recentText,
  recentTime,
} from "@/voice/recentActivity";
import type { RecentChat } from "./useRecentChat";

/**
 * The keys are item kinds. The type promises an icon for any string, but a kind that is not listed
 * yields undefined at run time; Choice accepts that and draws the row without an icon.
 */
const ICONS: Record<string, LucideIcon> = {
  watching: Tv,
  reading: BookOpen,
  favorited: Bookmark,
  talkedAbout: RotateCcw,
  wordSource: Clapperboard,
  hotTopic: Flame,
  aboutYou: User,
  weakSpots: Target,
  express: MessageCircle,
  newWords: Sparkles,
  strugglingWords: CaseSensitive,
};

/**
 * A hot topic and what is known about the learner carry a fixed tag in place of a time. A watching
 * item, for example, passes both tests and gets its recentTime.
 */
function noteOn(item: RecentActivityItem, t: Translator): string {
  if (item.kind === "hotTopic") return t("recent_tag_hot");
  return item.kind === "aboutYou" ? t("recent_tag_about") : recentTime(item, t);
}

/** Puts a conversation together: one topic, and what to practise along the way. */
export function RecentCompose({ chat }: { chat: RecentChat }) {
  const { t } = useMobileCoreI18n();
  // The record may still be missing here, as the sheet can be opened before loading ends. The free
  // conversation is drawn outside the topic list, so it can be chosen whatever the record holds.
  const { topics, drills } = recentChoices(chat.record);
  return (
    <>
      <ScrollView style={styles.scroll} contentContainerStyle={styles.list}>
        <GroupLabel>{t("recent_modal_topics")}</GroupLabel>
        {topics.map((item) => (
          <Choice
            key={item.topicId}
            icon={ICONS[item.kind]}
            text={recentText(item, t, true)}
            note={noteOn(item, t)}
            isChosen={chat.topic === item.topicId}
            onPress={() => chat.setTopic(item.topicId)}
          />
        ))}
        <Choice
          icon={Waves}
          text={t("recent_modal_free")}
          note={t("recent_modal_free_sub")}
          isChosen={chat.topic === FREE_TOPIC}
          onPress={() => chat.setTopic(FREE_TOPIC)}
        />
        {drills.length > 0 ? <GroupLabel>{t("recent_modal_drills")}</GroupLabel> : null}
        {drills.map((item) => (
          <Choice
            key={item.topicId}
            icon={ICONS[item.kind]}
            text={recentText(item, t, true)}
            note={recentTime(item, t)}
            isMultiple
            isChosen={chat.drills.includes(item.topicId)}
            onPress={() => chat.toggleDrill(item.topicId)}
          />
        ))}
      </ScrollView>
      <View style={styles.start}>
        <PrimaryBar title={t("recent_modal_start")} loading={chat.isStarting} onPress={chat.startChosen} />
      </View>
    </>
  );
}

/**
 * The children are typed as a plain string, so a label cannot hold other elements.
 */
function GroupLabel({ children }: { children: string }) {
  return (
    <Text size="xs" weight="semibold" color="textSecondary" style={styles.group}>
      {children}
    </Text>
  );
}

interface ChoiceProps {
  /**
   * Optional because the lookup by kind may find nothing.
   */
  icon?: LucideIcon;
  text: string;
  /**
   * An empty note is allowed and takes no second line.
   */
  note: string;
  /** Others may be chosen besides. */
  isMultiple?: boolean;
  /**
   * The row holds no state: the parent works this out from the chat object and has to update it in
   * onPress, or the mark will not change.
   */
  isChosen: boolean;
  onPress: () => void;
}

/**
 * One row for both kinds of choice. isMultiple switches the role read to assistive technology, the
 * shape of the mark and the sign within it, so these three stay in step. A pressed row gets the
 * same background as a chosen one, but the mark waits for the choice itself.
 */
function Choice({ icon: Icon, text, note, isMultiple = false, isChosen, onPress }: ChoiceProps) {
  const { colors } = useTheme();
  const themed = useThemedStyles(createStyles);
  return (
    <AnalyticsPressable
      accessibilityRole={isMultiple ? "checkbox" : "radio"}
      accessibilityState={{ checked: isChosen }}
      onPress={onPress}
      style={({ pressed }) => [styles.choice, (isChosen || pressed) && themed.chosen]}
    >
      {Icon ? <Icon size={18} color={isChosen ? colors.accentDark : colors.textSecondary} /> : null}
      <View style={styles.texts}>
        <Text size="sm" weight="medium" lineFactor={1.4}>
          {text}
        </Text>
        {note ? (
          <Text size="xs" color="textTertiary">
            {note}
          </Text>
        ) : null}
      </View>
      <View style={[themed.mark, isMultiple && styles.square, isChosen && themed.marked]}>
        {isChosen && isMultiple ? <Check size={13} strokeWidth={3} color={colors.onAccent} /> : null}
        {isChosen && !isMultiple ? <View style={[styles.dot, { backgroundColor: colors.onAccent }]} /> : null}
      </View>
    </AnalyticsPressable>
  );
}

/**
 * Sizes that do not depend on the theme. The square's radius of 6 overrides the mark's 10 because
 * it comes later in the style array; placed before it, checkboxes would turn round.
 */
const styles = StyleSheet.create({
  scroll: { flexGrow: 0, flexShrink: 1 },
  list: { gap: 4, paddingHorizontal: spacing.md, paddingBottom: spacing.sm },
  group: { marginTop: 8, marginBottom: 4, paddingHorizontal: 12 },
  choice: {
    minHeight: 60,
    flexDirection: "row",
    alignItems: "center",
    gap: 12,
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderRadius: 14,
  },
  texts: { flex: 1, gap: 2 },
  square: { borderRadius: 6 },
  dot: { width: 8, height: 8, borderRadius: 4 },
  start: { paddingHorizontal: spacing.lg, paddingTop: spacing.sm },
});

/**
 * Styles that need theme colours, built through useThemedStyles. The mark is 20 wide with a radius
 * of 10, hence a circle. Its border of 2 leaves 16 inside, so the dot of 8 sits with 4 free on
 * each side. If one of these sizes changes, the others have to follow.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    chosen: { backgroundColor: colors.accentSubtle },
    mark: {
      width: 20,
      height: 20,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: 10,
      borderWidth: 2,
      borderColor: colors.gray300,
    },
    marked: { borderColor: colors.accent, backgroundColor: colors.accent },
  });
