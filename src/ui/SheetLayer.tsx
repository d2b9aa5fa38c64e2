import { type ReactNode, useEffect, useEffectEvent } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsModal, AnalyticsOverlay } from "@/analytics/AnalyticsModal";
import { onEscapeKey } from "@/platform/escapeKey";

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
      <View role="dialog" aria-label={label} accessibilityViewIsModal style={StyleSheet.absoluteFill}>
        {children}
      </View>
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
