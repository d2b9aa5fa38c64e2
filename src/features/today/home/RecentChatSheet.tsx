/*
 * Shows one of three pages in a single bottom sheet, picked by the sheet value in the shared chat
 * object. Null means closed, and the pages as well as the sheet close by writing null back. The
 * compose page takes its title from the sheet, while the other two draw their own header, a
 * scrolling middle and a bar below.
 */
import { ScrollView, StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { LAYOUT_MAX_WIDTHS } from "@/theme/deviceClass";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { PrimaryBar } from "@/ui/controls/PrimaryBar";
import { Text } from "@/ui/controls/Text";
import { BottomSheet } from "@/ui/sheets/BottomSheet";
import { recentTime } from "@/voice/recentActivity";
import { shortText } from "./RecentActivityFullCard";
import { RecentCompose } from "./RecentCompose";
import type { RecentChat } from "./useRecentChat";

/** What the card opens: the choice of a conversation, where its texts come from, or all of them. */
export function RecentChatSheet({ chat }: { chat: RecentChat }) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  // As the pages depend on this same value, the content is gone in the very render that closes the
  // sheet. A new kind of page needs its own branch below, or the sheet opens empty.
  const { sheet, setSheet } = chat;
  return (
    <BottomSheet
      visible={sheet !== null}
      onClose={() => setSheet(null)}
      label={t(sheet === "about" ? "recent_about_title" : "recent_title")}
      title={sheet === "compose" ? t("recent_modal_title") : undefined}
      backgroundColor={colors.surface}
      maxWidth={LAYOUT_MAX_WIDTHS.sheetNarrow}
      animateClose={false}
    >
      {sheet === "compose" ? <RecentCompose chat={chat} /> : null}
      {sheet === "about" ? <About onClose={() => setSheet(null)} /> : null}
      {sheet === "all" ? <AllActivities chat={chat} /> : null}
    </BottomSheet>
  );
}

/**
 * The fixed tuple keeps each key's literal type instead of widening it to string. The order here
 * is the reading order, and each key also serves as the React key, so none may occur twice.
 */
const PARAGRAPHS = ["recent_about_p1", "recent_about_p2", "recent_about_p3", "recent_about_p4"] as const;

function About({ onClose }: { onClose: () => void }) {
  const { t } = useMobileCoreI18n();
  return (
    <View style={styles.page}>
      <Text accessibilityRole="header" size="lg" weight="bold">
        {t("recent_about_title")}
      </Text>
      <ScrollView style={styles.scroll} contentContainerStyle={styles.list}>
        {PARAGRAPHS.map((paragraph) => (
          <Text key={paragraph} size="sm" color="textSecondary" lineFactor={1.5}>
            {t(paragraph)}
          </Text>
        ))}
      </ScrollView>
      <PrimaryBar title={t("recent_about_ok")} onPress={onClose} />
    </View>
  );
}

/**
 * Without a record the list is simply empty, while header and bar remain. The bar calls
 * openCompose, the same handler the cards use, to go on from reading to choosing.
 */
function AllActivities({ chat: { record, title, openCompose } }: { chat: RecentChat }) {
  const { t } = useMobileCoreI18n();
  return (
    <View style={styles.page}>
      <Text accessibilityRole="header" size="lg" weight="bold">
        {t("recent_title")}
      </Text>
      <ScrollView style={styles.scroll} contentContainerStyle={styles.list}>
        {record?.items.map((item) => (
          <View key={item.topicId} style={styles.activity}>
            <Text weight="medium">{shortText(item, t)}</Text>
            <Text size="xs" color="textTertiary">
              {recentTime(item, t)}
            </Text>
          </View>
        ))}
      </ScrollView>
      <PrimaryBar title={title} onPress={openCompose} />
    </View>
  );
}

/**
 * The list does not grow beyond its content but may shrink, and so may the page around it. A long
 * list therefore scrolls between header and bar instead of pushing the bar out of the sheet.
 */
const styles = StyleSheet.create({
  page: { flexShrink: 1, gap: spacing.md, paddingHorizontal: spacing.lg, paddingTop: spacing.md },
  scroll: { flexGrow: 0, flexShrink: 1 },
  list: { gap: 12 },
  activity: { gap: 2 },
});
