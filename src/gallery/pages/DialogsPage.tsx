/*
 * Opens confirm dialogs, system-style alerts and toasts from one page of buttons. The confirm
 * dialogs are part of the page's tree and follow its state, whereas alerts and toasts are started
 * by plain function calls and leave no state here. The answers change no data: where one has a
 * handler, it shows a toast or ticks the checkbox.
 */
import { useState } from "react";
import { ExamplePage, Examples } from "@/gallery/Examples";
import { showAlert } from "@/platform/alerts";
import { AppButton } from "@/ui/controls/AppButton";
import { ConfirmDialog } from "@/ui/sheets/ConfirmDialog";
import { showToast } from "@/ui/Toast";

export function DialogsPage() {
  // One value picks the dialog, so two can't be visible together: after "info" is set, both other
  // comparisons are false. The word is a key of this page first of all. The "warning" dialog
  // passes no variant and so gets the component's default look, while the other two also name
  // theirs.
  const [shown, setShown] = useState<"danger" | "warning" | "info">();
  // Kept by the page and not reset by close, so a tick made in the "warning" dialog is still there
  // when that dialog is opened again. It doesn't keep the dialog from being shown.
  const [isTicked, setIsTicked] = useState(false);
  // Shared by the three dialogs as onClose. Their onConfirm handlers only show a toast and leave
  // the state alone, so a dialog stays visible until onClose is called.
  const close = () => setShown(undefined);
  return (
    <ExamplePage>
      <Examples title="Confirm dialogs">
        <AppButton title="Delete a tutor" variant="secondary" onPress={() => setShown("danger")} />
        <AppButton title="End the session" variant="secondary" onPress={() => setShown("warning")} />
        <AppButton title="Open the settings" variant="secondary" onPress={() => setShown("info")} />
      </Examples>
      <Examples title="Alerts">
        <AppButton
          title="Short alert"
          variant="secondary"
          onPress={() => showAlert("No connection", "Check your network and try again.")}
        />
        <AppButton
          title="Alert with a choice"
          variant="secondary"
          onPress={() =>
            showAlert("Sign out?", "Your progress stays on the server.", [
              { text: "Cancel", style: "cancel" },
              { text: "Sign out", style: "destructive", onPress: () => showToast("Signed out") },
            ])
          }
        />
        <AppButton
          title="Alert with three answers"
          variant="secondary"
          onPress={() =>
            showAlert("Leave this page?", undefined, [
              { text: "Save and leave" },
              { text: "Leave without saving", style: "destructive" },
              { text: "Stay", style: "cancel" },
            ])
          }
        />
      </Examples>
      <Examples title="Toasts">
        <AppButton title="Notice" variant="secondary" onPress={() => showToast("Copied")} />
        <AppButton
          title="Success"
          variant="secondary"
          onPress={() => showToast("Added to your words", "success")}
        />
        <AppButton
          title="Warning"
          variant="secondary"
          onPress={() => showToast("The tutor is busy", "warn")}
        />
        <AppButton
          title="Failure"
          variant="secondary"
          onPress={() =>
            showToast(
              "The translation failed. Check your network and try again in a moment; your text is still there and nothing is lost.",
              "error",
            )
          }
        />
      </Examples>

      <ConfirmDialog
        visible={shown === "danger"}
        variant="danger"
        title="Delete this tutor?"
        message="Conversations with the tutor stay in your history."
        confirmText="Delete"
        onConfirm={() => showToast("Deleted")}
        onClose={close}
      />
      <ConfirmDialog
        visible={shown === "warning"}
        title="End the session?"
        message="You have not reached today's goal yet."
        checkboxLabel="Don't ask again"
        checkboxChecked={isTicked}
        onToggleCheckbox={() => setIsTicked(!isTicked)}
        extraAction={{ text: "Pause instead", onPress: () => showToast("Paused") }}
        onConfirm={() => showToast("Ended")}
        onClose={close}
      />
      <ConfirmDialog
        visible={shown === "info"}
        variant="info"
        title="需要麦克风权限"
        message="请在系统设置中允许使用麦克风，才能和导师对话。"
        confirmText="去设置"
        cancelText="取消"
        onConfirm={() => showToast("Settings")}
        onClose={close}
      />
    </ExamplePage>
  );
}
