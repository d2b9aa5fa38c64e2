import { type ReactNode, useEffect, useEffectEvent } from "react";
import { AnalyticsModal, AnalyticsOverlay } from "@/analytics/AnalyticsModal";
import { onEscapeKey } from "@/platform/escapeKey";
import { DialogView } from "./DialogView";

interface SheetLayerProps {
  /** Drawn inside the screen that holds it instead of over the whole app; the back key is that screen's business. */
  inScreen: boolean;
  underStatusBar?: boolean;
  /** What a screen reader calls it. */
  label?: string;
  onClose: () => void;
  children: ReactNode;
}

/** What a sheet is drawn in, for as long as it is shown. */
export function SheetLayer({ inScreen, underStatusBar, label, onClose, children }: SheetLayerProps) {
  const close = useEffectEvent(() => onClose());
  useEffect(() => (inScreen ? onEscapeKey(() => close()) : undefined), [inScreen]);

  return inScreen ? (
    <AnalyticsOverlay screenBound>
      <DialogView aria-label={label}>{children}</DialogView>
    </AnalyticsOverlay>
  ) : (
    <AnalyticsModal
      visible
      transparent
      animationType="none"
      statusBarTranslucent={underStatusBar}
      aria-label={label}
      onRequestClose={onClose}
    >
      {children}
    </AnalyticsModal>
  );
}
