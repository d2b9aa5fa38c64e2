import { useNavigation } from "@react-navigation/native";
import CircleQuestionMark from "lucide-react-native/icons/circle-question-mark";
import LogOut from "lucide-react-native/icons/log-out";
import TriangleAlert from "lucide-react-native/icons/triangle-alert";
import { useSyncExternalStore } from "react";
import { useAuthStore } from "@/data/authStore";
import { useUserStore } from "@/data/userStore";
import type { InterfaceTexts } from "@/i18n/useMobileCoreI18n";
import { showAlert } from "@/platform/alerts";
import { errorReporting } from "@/services/diagnostics/reporting";
import { useTheme } from "@/theme/ThemeProvider";
import { SettingsItem } from "@/ui/controls/SettingsItem";
import { Spinner } from "@/ui/controls/Spinner";
import { Switch } from "@/ui/controls/Switch";
import { useOneAtATime } from "@/ui/useOneAtATime";
import { AccountDeletionDialog } from "./AccountDeletionDialog";
import { useAccountDeletion } from "./useAccountDeletion";

/** Problem reports, help, and the two ways to leave. */
export function AccountSection({ texts: { t, locale } }: { texts: InterfaceTexts }) {
  const { navigate } = useNavigation();
  const { colors } = useTheme();
  const deletion = useAccountDeletion(t);
  const [isLeaving, leave] = useOneAtATime();

  const handleLogout = () =>
    showAlert(t("settings_log_out"), t("core_log_out_confirm_message"), [
      { text: t("settings_cancel"), style: "cancel" },
      {
        text: t("settings_log_out"),
        style: "destructive",
        onPress() {
          useUserStore.getState().clearUser();
          leave(useAuthStore.getState().signOut);
        },
      },
    ]);

  return (
    <>
      <ReportingItem t={t} />
      <SettingsItem
        title={t("core_support")}
        showDivider
        onPress={() => navigate("Support")}
        rightElement={<CircleQuestionMark size={20} color={colors.textSecondary} />}
      />
      <SettingsItem
        title={t("core_delete_account")}
        titleStyle={{ color: colors.danger }}
        showDivider
        onPress={deletion.ask}
        rightElement={
          deletion.isDeleting ? <Spinner color="danger" /> : <TriangleAlert size={20} color={colors.danger} />
        }
      />
      <SettingsItem
        title={t("settings_log_out")}
        showDivider
        onPress={handleLogout}
        // The server is told first, which takes a while where the network is poor.
        rightElement={isLeaving ? <Spinner /> : <LogOut size={20} color={colors.textSecondary} />}
      />
      <AccountDeletionDialog
        visible={deletion.isAsking}
        locale={locale}
        loading={deletion.isDeleting}
        onCancel={deletion.cancel}
        onConfirm={deletion.handleConfirmAccountDeletion}
      />
    </>
  );
}

function ReportingItem({ t }: Pick<InterfaceTexts, "t">) {
  const { enabled, busy, available } = useSyncExternalStore(
    errorReporting.subscribe,
    errorReporting.getState,
  );
  const title = t("diagnostics_automatic_reporting");

  const change = (isWanted: boolean) =>
    errorReporting
      .setEnabled(isWanted)
      .catch(() => showAlert(title, t("diagnostics_reporting_setting_failed")));

  return (
    <SettingsItem
      title={title}
      description={t("diagnostics_automatic_reporting_desc")}
      rightElement={
        <Switch label={title} value={enabled} disabled={busy || !available} onValueChange={change} />
      }
    />
  );
}
