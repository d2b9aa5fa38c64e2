import { type RouteProp, useRoute } from "@react-navigation/native";
import { StyleSheet, View } from "react-native";
import type { RootRoutes } from "@/routes";
import { getRegion } from "@/services/region";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { Markdown } from "@/ui/controls/Markdown";
import { Text } from "@/ui/controls/Text";
import { Screen } from "@/ui/Screen";
import { getLegalDoc } from "./legalDocs";

export function LegalDocScreen() {
  const { doc } = useRoute<RouteProp<RootRoutes, "LegalDoc">>().params;
  const styles = useThemedStyles(createStyles);
  const { title, effectiveLabel, effective, body } = getLegalDoc(getRegion(), doc);

  return (
    <Screen scroll column={720} contentStyle={styles.page}>
      <Text weight="bold" accessibilityRole="header" style={styles.title}>
        {title}
      </Text>
      <Text color="textSecondary" style={styles.date}>
        {`${effectiveLabel}：${effective}`}
      </Text>
      <View style={styles.divider} />
      <Markdown text={body} />
    </Screen>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    page: { paddingTop: spacing.lg, paddingBottom: spacing.xxl },
    title: { fontSize: 22, lineHeight: 30 },
    date: { marginTop: spacing.sm, fontSize: 13 },
    divider: {
      height: StyleSheet.hairlineWidth,
      marginVertical: spacing.md,
      backgroundColor: colors.border,
    },
  });
