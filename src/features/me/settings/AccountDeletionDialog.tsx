import Clock from "lucide-react-native/icons/clock";
import { useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { DELETE_ACCOUNT_CONFIRMATION_PHRASE } from "@/data/userApi";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { showAlert } from "@/platform/alerts";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { Text } from "@/ui/controls/Text";
import { TextInput } from "@/ui/controls/TextInput";
import { BottomSheet } from "@/ui/sheets/BottomSheet";

interface AccountDeletionDialogProps {
  visible: boolean;
  /** Of its texts. */
  locale: string;
  /** The deletion is under way: nothing can be changed or closed. */
  loading: boolean;
  onCancel: () => void;
  /** With the word as it was typed, without blanks around it. */
  onConfirm: (confirmation: string) => void;
}

/** Tells what a deletion means and lets it be confirmed twice: by a typed word and in an alert. */
export function AccountDeletionDialog({
  visible,
  locale,
  loading,
  onCancel,
  onConfirm,
}: AccountDeletionDialogProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { t } = useMobileCoreI18n(locale);
  const [typed, setTyped] = useState("");
  if (!visible && typed) setTyped("");
  const matches = typed.trim() === DELETE_ACCOUNT_CONFIRMATION_PHRASE;
  const label = t("core_delete_account_type_to_confirm", { phrase: DELETE_ACCOUNT_CONFIRMATION_PHRASE });

  const cancel = () => {
    if (!loading) onCancel();
  };

  const confirm = () => {
    if (!matches || loading) return;
    showAlert(t("core_delete_account_review_title"), t("core_delete_account_confirm"), [
      { text: t("core_cancel"), style: "cancel" },
      {
        text: t("core_delete_account_final_button"),
        style: "destructive",
        onPress: () => onConfirm(typed.trim()),
      },
    ]);
  };

  return (
    <BottomSheet
      visible={visible}
      onClose={cancel}
      backgroundColor={colors.surface}
      avoidKeyboard
      maxHeightRatio={0.86}
      animateClose={false}
    >
      <Text size="lg" weight="bold" align="center" accessibilityRole="header" style={styles.title}>
        {t("core_delete_account_review_title")}
      </Text>
      <ScrollView
        style={styles.scroll}
        contentContainerStyle={styles.content}
        keyboardShouldPersistTaps="handled"
        showsVerticalScrollIndicator={false}
      >
        <Text lineFactor={1.45}>{t("core_delete_account_review_body")}</Text>
        <View style={styles.consequences}>
          <Text size="sm" color="textSecondary" lineFactor={1.45}>
            {t("core_delete_account_consequence_data")}
          </Text>
          <Text size="sm" color="textSecondary" lineFactor={1.45}>
            {t("core_delete_account_consequence_access")}
          </Text>
        </View>
        <View style={styles.grace}>
          <Clock size={20} color={colors.warning} />
          <View style={styles.graceTexts}>
            <Text size="sm" weight="bold" color="warningText" lineFactor={1.4}>
              {t("core_delete_account_grace_period_body")}
            </Text>
            <Text size="xs" color="warningText" lineFactor={1.4} style={styles.faded}>
              {t("core_delete_account_grace_period_note")}
            </Text>
          </View>
        </View>
        <Text size="xs" color="textSecondary" lineFactor={1.45}>
          {t("core_delete_account_safety_note")}
        </Text>
      </ScrollView>
      <View style={styles.actions}>
        <View style={styles.confirmation}>
          <Text size="sm" weight="semibold">
            {label}
          </Text>
          <TextInput
            value={typed}
            onChangeText={setTyped}
            onSubmitEditing={confirm}
            submitBehavior="submit"
            editable={!loading}
            placeholder={DELETE_ACCOUNT_CONFIRMATION_PHRASE}
            accessibilityLabel={label}
            autoCapitalize="characters"
            autoCorrect={false}
            spellCheck={false}
            returnKeyType="done"
            style={[styles.field, matches && styles.matching]}
          />
        </View>
        <AppButton
          title={t("core_delete_account_final_button")}
          variant="danger"
          hapticFeedback="destructive"
          disabled={!matches}
          loading={loading}
          onPress={confirm}
        />
        <AppButton title={t("core_cancel")} variant="ghost" disabled={loading} onPress={cancel} />
      </View>
    </BottomSheet>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    title: { paddingVertical: 12, paddingHorizontal: spacing.lg },
    scroll: { flexGrow: 0, flexShrink: 1 },
    content: { gap: 12, paddingHorizontal: spacing.lg, paddingBottom: spacing.md },
    consequences: {
      gap: spacing.sm,
      padding: 12,
      borderRadius: radius.md,
      backgroundColor: colors.background,
    },
    grace: {
      flexDirection: "row",
      gap: 12,
      padding: 12,
      borderWidth: 1,
      borderColor: `${colors.warning}40`,
      borderRadius: radius.md,
      backgroundColor: colors.warningSubtle,
    },
    graceTexts: { flex: 1, gap: spacing.xs },
    faded: { opacity: 0.85 },
    confirmation: { gap: spacing.sm, marginBottom: spacing.sm },
    field: {
      minHeight: 48,
      paddingHorizontal: spacing.md,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: radius.md,
      backgroundColor: colors.background,
      fontWeight: typography.fontWeight.bold,
      letterSpacing: 1,
    },
    matching: { borderColor: colors.danger, backgroundColor: colors.dangerSubtle },
    actions: {
      gap: spacing.xs,
      paddingTop: spacing.md,
      paddingHorizontal: spacing.lg,
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: colors.border,
    },
  });
