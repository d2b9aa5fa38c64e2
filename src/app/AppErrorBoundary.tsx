import { Component, type ErrorInfo, type ReactNode } from "react";
import { queryClient } from "@/data/queryClient";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { recordDiagnosticError } from "@/services/diagnostics/log";
import { captureRenderError } from "@/services/diagnostics/reporting";
import { ErrorState } from "@/ui/ErrorState";

const STACK_CHARS = 1000;

/** A crash while drawing becomes a recorded failure and a page that can be tried again. */
export class AppErrorBoundary extends Component<{ children: ReactNode }, { hasCrashed: boolean }> {
  state = { hasCrashed: false };

  static getDerivedStateFromError() {
    return { hasCrashed: true };
  }

  componentDidCatch(error: unknown, { componentStack }: ErrorInfo) {
    captureRenderError(error, componentStack ?? undefined, {
      category: "app",
      errorCode: "APP_RENDER_CRASHED",
      operation: "render",
    });
    recordDiagnosticError("app", "render_crashed", error, {
      componentStack: typeof componentStack === "string" ? componentStack.slice(0, STACK_CHARS) : undefined,
    });
  }

  render() {
    if (!this.state.hasCrashed) return this.props.children;
    return <Crashed onRetry={this.retry} />;
  }

  /** What the last visit left on the device may be what brought the screen down: it would do so at every start. */
  private retry = () => {
    queryClient.clear();
    this.setState({ hasCrashed: false });
  };
}

function Crashed({ onRetry }: { onRetry: () => void }) {
  const { t } = useMobileCoreI18n();
  return (
    <ErrorState
      title={t("core_app_error_title")}
      description={t("core_app_error_desc")}
      retryLabel={t("core_retry")}
      onRetry={onRetry}
    />
  );
}
