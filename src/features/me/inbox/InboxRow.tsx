import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import type { InboxMessage } from "./api";
import { formatRelativeTime } from "./relativeTime";

export function InboxRow({ message }: { message: InboxMessage }) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const { title, body, createdAt, readAt } = message;
  return (
    <View style={[styles.row, readAt ? styles.read : styles.unread]}>
      <View style={styles.firstLine}>
        <Text
          size="sm"
          weight={readAt ? "medium" : "semibold"}
          color={readAt ? "gray700" : "textPrimary"}
          numberOfLines={1}
          style={styles.title}
        >
          {title}
        </Text>
        <Text size="xs" color="gray500">
          {formatRelativeTime(createdAt, t)}
        </Text>
      </View>
      <Text size="sm" color={readAt ? "gray600" : "gray700"} lineFactor={1.45}>
        {body}
      </Text>
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    row: {
      gap: spacing.xs,
      paddingVertical: 12,
      paddingHorizontal: 12,
      borderLeftWidth: 3,
      borderRadius: radius.sm,
    },
    unread: { borderLeftColor: colors.accent, backgroundColor: colors.accentSubtle },
    read: { borderLeftColor: "transparent", opacity: 0.7 },
    firstLine: { flexDirection: "row", alignItems: "baseline", gap: spacing.sm },
    title: { flex: 1 },
  });
