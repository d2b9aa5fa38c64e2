import { MIC_DENIED_TEXT } from "@/audio/recorder/useMicrophonePermission";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { AlertDialog } from "@/ui/sheets/AlertDialog";
import { ConfirmDialog } from "@/ui/sheets/ConfirmDialog";

/** The dialog is gone by then. */
const SETTINGS_DELAY_MS = 350;

interface MicPermissionDialogProps {
  visible: boolean;
  onClose: () => void;
  /** Not given where there are no settings to open. */
  onOpenSettings?: () => void;
}

/** For a learner who wants to talk while the system keeps the microphone from the app. */
export function MicPermissionDialog({ visible, onClose, onOpenSettings }: MicPermissionDialogProps) {
  const { t } = useMobileCoreI18n();
  const title = t("core_mic_permission_title");
  if (!onOpenSettings) {
    const buttons = [{ text: t("core_ok") }];
    return visible ? (
      <AlertDialog
        title={title}
        message={t(MIC_DENIED_TEXT)}
        buttons={buttons}
        cancelable
        onAnswer={onClose}
      />
    ) : null;
  }
  return (
    <ConfirmDialog
      visible={visible}
      variant="info"
      title={title}
      message={t("core_mic_permission_body")}
      confirmText={t("core_voice_open_settings")}
      cancelText={t("core_cancel")}
      onClose={onClose}
      onConfirm={() => {
        onClose();
        setTimeout(onOpenSettings, SETTINGS_DELAY_MS);
      }}
    />
  );
}
