import { useSyncExternalStore } from "react";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { answerAlert, currentAlert, onAlertChange } from "@/platform/alerts.web";
import { AlertDialog } from "./AlertDialog";

/** Draws the alerts that the browser has no dialog for, above everything else. */
export function AlertHost() {
  const { t } = useMobileCoreI18n();
  const alert = useSyncExternalStore(onAlertChange, currentAlert);
  // Its code does not come later: the most frequent alert says that there is no network.
  return alert ? (
    <AlertDialog
      key={alert.id}
      title={alert.title}
      message={alert.message}
      buttons={alert.buttons.length > 0 ? alert.buttons : [{ text: t("core_ok") }]}
      cancelable={alert.cancelable}
      onAnswer={(button) => answerAlert(alert, button)}
    />
  ) : null;
}
