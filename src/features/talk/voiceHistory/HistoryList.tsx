import type { ReactElement } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { spacing } from "@/theme/tokens";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { OrvoPicture } from "@/ui/drawings/OrvoPicture";
import { EmptyState } from "@/ui/EmptyState";
import { ErrorState } from "@/ui/ErrorState";
import { RefreshButton } from "./RefreshButton";

interface HistoryListProps<Item> {
  title: string;
  /** Stands behind the title when there is something to count. */
  count?: number;
  items: Item[];
  renderItem: (item: Item) => ReactElement;
  /** A spinner stands in place of the list. */
  isLoading: boolean;
  isRefreshing: boolean;
  onRefresh: () => void;
  /** Why the latest answer is missing. */
  failure?: string;
  empty: { title: string; hint: string };
  footer?: ReactElement;
}

/** What has been, the latest first, under a heading with a button that looks for more. */
export function HistoryList<Item extends { id: number }>({
  title,
  count = 0,
  items,
  renderItem,
  isLoading,
  isRefreshing,
  onRefresh,
  failure,
  empty,
  footer,
}: HistoryListProps<Item>) {
  const { t } = useMobileCoreI18n();
  return (
    <View style={styles.pane}>
      <View style={styles.heading}>
        <Text size="lg" weight="bold" accessibilityRole="header" style={styles.title}>
          {title}
          {count > 0 ? <Text color="textSecondary">{` · ${count}`}</Text> : null}
        </Text>
        <RefreshButton isBusy={isRefreshing} onPress={onRefresh} />
      </View>
      {failure ? (
        <View style={styles.failure}>
          <ErrorState mode="banner" title={failure} retryLabel={t("core_retry")} onRetry={onRefresh} />
        </View>
      ) : null}
      {isLoading ? (
        <Spinner size="large" style={styles.waiting} />
      ) : (
        <FlatList
          data={items}
          keyExtractor={({ id }) => String(id)}
          renderItem={({ item }) => renderItem(item)}
          showsVerticalScrollIndicator={false}
          style={styles.pane}
          contentContainerStyle={styles.content}
          ListEmptyComponent={
            failure ? null : <EmptyState icon={SearchPicture} title={empty.title} hint={empty.hint} />
          }
          ListFooterComponent={items.length > 0 ? footer : null}
        />
      )}
    </View>
  );
}

const SearchPicture = () => <OrvoPicture name="search" />;

const styles = StyleSheet.create({
  pane: { flex: 1 },
  heading: { minHeight: 48, flexDirection: "row", alignItems: "center", gap: spacing.sm },
  title: { flex: 1 },
  failure: { marginBottom: spacing.sm },
  waiting: { flex: 1 },
  content: { flexGrow: 1, gap: 12, paddingBottom: 40 },
});
