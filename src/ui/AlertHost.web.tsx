import { useSyncExternalStore } from "react";
import { answerAlert, currentAlert, onAlertChange } from "@/platform/alerts.web";
import { AlertDialog } from "./AlertDialog";

/** Draws the alerts that the browser has no dialog for, above everything else. */
export function AlertHost() {
  const alert = useSyncExternalStore(onAlertChange, currentAlert);
  // Its code does not come later: the most frequent alert says that there is no network.
  return alert ? (
    <AlertDialog
      key={alert.id}
      title={alert.title}
      message={alert.message}
      buttons={alert.buttons}
      onAnswer={(button) => answerAlert(alert, button)}
    />
  ) : null;
}
