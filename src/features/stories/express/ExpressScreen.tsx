/*
 * Lays out the entry page for express texts: a heading, the cards that start a new text, and the
 * texts made so far. One query feeds the history and is asked again by a pull or by the retry
 * button, while a mutation deletes single entries. The query's result and the id under deletion go
 * down to HistoryList, and its callbacks come back here to delete, retry or open a detail.
 */
import { useNavigation } from "@react-navigation/native";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { showFailure } from "@/data/showFailure";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { PullToRefresh } from "@/platform/touch/PullToRefresh";
import { useDeviceClass } from "@/theme/deviceClass";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { SectionTitle } from "@/ui/controls/SectionTitle";
import { Screen } from "@/ui/Screen";
import { type ExpressMaterial, extractErrorMessage } from "./api";
import { HistoryList } from "./HistoryList";
import { useDeleteExpressMaterialMutation, useExpressMaterialsQuery } from "./queries";
import { SourcePicker } from "./SourcePicker";
import { WrittenLine } from "./WrittenLine";

/** Where short texts are ordered, and found again. */
export function ExpressScreen() {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const navigation = useNavigation();
  const materials = useExpressMaterialsQuery();
  const remove = useDeleteExpressMaterialMutation();
  // Kept apart from the query's own fetching state, so the pull spinner turns for a pull and not
  // for a first load or a retry.
  const [refreshing, setRefreshing] = useState(false);

  async function refresh() {
    setRefreshing(true);
    await materials.refetch();
    setRefreshing(false);
  }

  async function handleDelete(id: ExpressMaterial["id"]) {
    try {
      await remove.mutateAsync(id);
    } catch (error) {
      console.error("[express] delete failed", error);
      // A failure that arrives after the user has moved on is logged but not shown, or it would
      // interrupt another screen.
      if (navigation.isFocused()) showFailure(t("express_load_failed"), error);
    }
  }

  return (
    <Screen
      column
      scroll={{
        refreshControl: <PullToRefresh refreshing={refreshing} onRefresh={refresh} color={colors.accent} />,
      }}
      contentStyle={styles.content}
    >
      <View>
        <StartWith />
        <SourcePicker />
      </View>
      <HistoryList
        materials={materials.data?.list ?? []}
        total={materials.data?.total ?? 0}
        // A known list that is empty stays so while it is asked for anew.
        loading={materials.isFetching && !materials.data}
        errorMessage={
          materials.error ? extractErrorMessage(materials.error, t("express_load_failed")) : undefined
        }
        onRetry={() => void materials.refetch()}
        deletingId={remove.isPending ? remove.variables : undefined}
        onDelete={(id) => void handleDelete(id)}
        onPress={(id) => navigation.navigate("ExpressDetail", { id })}
      />
    </Screen>
  );
}

/** The heading, which Orvo underlines. */
function StartWith() {
  const { t } = useMobileCoreI18n();
  const { isPhone } = useDeviceClass();
  return (
    <View>
      <WrittenLine size={isPhone ? 104 : 112} style={isPhone ? styles.writing : styles.wideWriting} />
      <SectionTitle style={styles.title}>{t("express_start_methods_title")}</SectionTitle>
    </View>
  );
}

/**
 * The title is laid over the drawing and adds no height. On a phone the block is 104 + 2 = 106
 * high, so the title ends 76 from the top, about 17 above the written line, which ends at 104 ×
 * 0.895 ≈ 93.
 */
const styles = StyleSheet.create({
  content: { gap: spacing.lg, paddingTop: 12, paddingBottom: spacing.lg },
  writing: { marginRight: spacing.md, marginBottom: 2 },
  wideWriting: { marginRight: 36, marginBottom: 2 },
  title: { position: "absolute", left: 2, bottom: 30, marginBottom: 0 },
});
