import { lazy, Suspense, useSyncExternalStore } from "react";
import { answerAlert, currentAlert, onAlertChange } from "@/platform/alerts.web";

const AlertDialog = lazy(async () => ({ default: (await import("./AlertDialog")).AlertDialog }));

/** Draws the alerts that the browser has no dialog for, above everything else. */
export function AlertHost() {
  const alert = useSyncExternalStore(onAlertChange, currentAlert);
  return alert ? (
    <Suspense>
      <AlertDialog
        key={alert.id}
        title={alert.title}
        message={alert.message}
        buttons={alert.buttons}
        onAnswer={(button) => answerAlert(alert, button)}
      />
    </Suspense>
  ) : null;
}
