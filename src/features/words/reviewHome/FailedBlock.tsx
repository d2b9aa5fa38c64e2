import { View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { Text } from "@/ui/controls/Text";
import { ErrorState } from "@/ui/ErrorState";
import { blockStyle } from "./blockStyle";

/** In place of a block whose figures did not come: they would read as if there were none. */
export function FailedBlock({ title, onRetry }: { title: string; onRetry: () => void }) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  return (
    <View style={blockStyle(colors)}>
      <Text size="sm" weight="bold" numberOfLines={1}>
        {title}
      </Text>
      <ErrorState
        mode="inline"
        title={t("core_load_failed")}
        retryLabel={t("core_retry")}
        onRetry={onRetry}
      />
    </View>
  );
}
