import { useState } from "react";
import { useAuthStore } from "@/data/authStore";
import { showFailure } from "@/data/showFailure";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { showAlert } from "@/platform/alerts";
import { shareText } from "@/platform/outside/share";
import { recordDiagnostic, recordDiagnosticError } from "@/services/diagnostics/log";
import { exportAndShareDiagnostics } from "@/services/diagnostics/sharing";
import { type DiagnosticsUploadResult, uploadDiagnosticsReport } from "@/services/diagnostics/upload";
import { errorText } from "@/services/errorText";
import { showToast } from "@/ui/Toast";
import { useIsOpen } from "@/ui/useIsOpen";

/** The ways of the log out of the device: as a file, or to the support as a report that can be passed on. */
export function useLogSharing(onSettled: () => void) {
  const { t } = useMobileCoreI18n();
  const isLoggedIn = useAuthStore((state) => state.isLoggedIn);
  const [isExporting, setIsExporting] = useState(false);
  const [isUploading, setIsUploading] = useState(false);
  const [report, setReport] = useState<DiagnosticsUploadResult | null>(null);
  const isOpen = useIsOpen();

  async function exportLogs() {
    setIsExporting(true);
    recordDiagnostic("support", "diagnostics_export_requested");
    try {
      const bytes = await exportAndShareDiagnostics();
      recordDiagnostic("support", "diagnostics_export_shared", { bytes });
    } catch (error) {
      recordDiagnosticError("support", "diagnostics_export_failed", error);
      if (isOpen.current) showAlert(t("diagnostics_export_failed_title"), errorText(error));
    } finally {
      setIsExporting(false);
      onSettled();
    }
  }

  async function uploadLogs() {
    if (!isLoggedIn) {
      showAlert(t("diagnostics_upload_login_title"), t("diagnostics_upload_login_desc"));
      return;
    }
    setIsUploading(true);
    try {
      const result = await uploadDiagnosticsReport();
      setReport(result);
      if (!isOpen.current) return;
      showAlert(
        t("diagnostics_upload_success_title"),
        t("diagnostics_upload_success_desc", { reportId: result.reportId }),
      );
    } catch (error) {
      if (!isOpen.current) return;
      showFailure(t("diagnostics_upload_failed_title"), error, t("core_please_try_again_later"));
    } finally {
      setIsUploading(false);
      onSettled();
    }
  }

  async function shareReport({ reportId, publicUrl }: DiagnosticsUploadResult) {
    const label = t("diagnostics_report_id");
    try {
      const outcome = await shareText(`${label}: ${reportId}\n${publicUrl}`, {
        title: t("diagnostics_upload_success_title"),
        url: publicUrl,
      });
      if (outcome === "copied") showToast(t("user_copy_success", { label }), "success");
    } catch {
      showAlert(t("core_action_failed"), t("core_please_try_again_later"));
    }
  }

  return { isLoggedIn, isExporting, isUploading, report, exportLogs, uploadLogs, shareReport };
}
