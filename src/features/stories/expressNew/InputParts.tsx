/*
 * Holds what the inputs for the different sources have in common: the props the screen gives them,
 * the button that orders a text and the banner for a failure.
 */
import { StyleSheet } from "react-native";
import type { ExpressGenerateRequest } from "@/features/stories/express/api";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { LiveView } from "@/platform/liveRegion";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { Text } from "@/ui/controls/Text";

/**
 * An input builds the whole request itself; sending it and handling a failure is up to the owner
 * of `onSubmit`.
 */
export interface SourceInputProps {
  onSubmit: (request: ExpressGenerateRequest) => void;
  /** A text is being written. */
  submitting: boolean;
}

/**
 * Null, undefined and an empty text draw nothing, so it can stay in place without a check around
 * it.
 */
export function ErrorBanner({ text }: { text?: string | null }) {
  const styles = useThemedStyles(createStyles);
  if (!text) return null;
  return (
    <LiveView style={styles.banner}>
      <Text size="sm" color="dangerText" lineFactor={1.4}>
        {text}
      </Text>
    </LiveView>
  );
}

interface GenerateButtonProps {
  submitting: boolean;
  disabled: boolean;
  onPress: () => void;
}

/**
 * While a text is written the button is locked whatever `disabled` says, and its title tells why.
 */
export function GenerateButton({ submitting, disabled, onPress }: GenerateButtonProps) {
  const { t } = useMobileCoreI18n();
  return (
    <AppButton
      title={t(submitting ? "express_generating" : "express_generate_button")}
      disabled={submitting || disabled}
      onPress={onPress}
    />
  );
}

/**
 * The 40 after the border colour is an opacity of 64 in 255, about a quarter, and needs a
 * six-digit hex colour before it.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    banner: {
      paddingVertical: 10,
      paddingHorizontal: spacing.md,
      borderWidth: 1,
      borderColor: `${colors.danger}40`,
      borderRadius: 10,
      backgroundColor: colors.dangerSubtle,
    },
  });
