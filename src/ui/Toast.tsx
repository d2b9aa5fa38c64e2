import type { LucideIcon } from "lucide-react-native";
import CircleAlert from "lucide-react-native/icons/circle-alert";
import CircleCheck from "lucide-react-native/icons/circle-check";
import Info from "lucide-react-native/icons/info";
import TriangleAlert from "lucide-react-native/icons/triangle-alert";
import { useEffect, useState } from "react";
import { Animated, StyleSheet } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { isAnalyticsOverlayBlocked } from "@/analytics/AnalyticsModal";
import { LiveView } from "@/platform/liveRegion";
import { showSystemToast } from "@/platform/modal/systemToast";
import { TopLayer } from "@/platform/modal/TopLayer";
import type { ThemeColors } from "@/theme/colors";
import { useTheme } from "@/theme/ThemeProvider";
import { radius, shadows, spacing } from "@/theme/tokens";
import { Text } from "./controls/Text";
import { timing, useAnimatedValue } from "./motion";

type ToastVariant = "default" | "warn" | "error" | "success";

export interface ToastMessage {
  id: number;
  message: string;
  variant: ToastVariant;
  /** From its arrival until it begins to fade. */
  durationMs: number;
}

export const TOAST_DURATION_MS = 1800;

/** The buttons at the top of a screen stay in sight. */
const TOP_BAR = 56;

const listeners = new Set<(toast: ToastMessage) => void>();
let lastId = 0;

/** Shows a short notice over the app. Callable from anywhere; it never fails. */
export function showToast(
  message: string,
  variant: ToastVariant = "default",
  durationMs: number = TOAST_DURATION_MS,
): void {
  lastId += 1;
  const toast = { id: lastId, message, variant, durationMs };
  for (const listener of [...listeners]) {
    try {
      listener(toast);
    } catch {
      // The others still hear it.
    }
  }
}

export function subscribeToToasts(listener: (toast: ToastMessage) => void): () => void {
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
  };
}

const toasts = { showToast };

export function useToast(): typeof toasts {
  return toasts;
}

const looks: Record<ToastVariant, { icon: LucideIcon; fill: keyof ThemeColors; ink: keyof ThemeColors }> = {
  default: { icon: Info, fill: "gray800", ink: "textInverse" },
  warn: { icon: TriangleAlert, fill: "warningSubtle", ink: "warningText" },
  error: { icon: CircleAlert, fill: "dangerSubtle", ink: "dangerText" },
  success: { icon: CircleCheck, fill: "successSubtle", ink: "successText" },
};

/** Draws the newest toast over the whole app, whatever screen is shown. */
export function ToastHost() {
  const { colors } = useTheme();
  const insets = useSafeAreaInsets();
  const opacity = useAnimatedValue(0);
  const [toast, setToast] = useState<ToastMessage | null>(null);

  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const unsubscribe = subscribeToToasts((next) => {
      setToast(next);
      if (isAnalyticsOverlayBlocked(null)) showSystemToast?.(next.message);
      timing(opacity, { toValue: 1, duration: 160 }).start();
      clearTimeout(timer);
      timer = setTimeout(() => {
        timing(opacity, { toValue: 0, duration: 200 }).start(({ finished }) => {
          if (finished) setToast((shown) => (shown === next ? null : shown));
        });
      }, next.durationMs);
    });
    return () => {
      unsubscribe();
      clearTimeout(timer);
      opacity.stopAnimation();
    };
  }, [opacity]);

  const { icon: Icon, fill, ink } = looks[toast?.variant ?? "default"] ?? looks.default;
  const marginTop = insets.top + TOP_BAR + spacing.sm;
  return (
    <LiveView style={styles.layer}>
      {toast ? (
        <TopLayer>
          <Animated.View style={[styles.toast, { marginTop, backgroundColor: colors[fill], opacity }]}>
            <Icon size={16} color={colors[ink]} />
            <Text size="sm" weight="medium" color={ink} numberOfLines={2} style={styles.text}>
              {toast.message}
            </Text>
          </Animated.View>
        </TopLayer>
      ) : null}
    </LiveView>
  );
}

const styles = StyleSheet.create({
  layer: {
    position: "absolute",
    top: 0,
    left: 0,
    right: 0,
    zIndex: 9999,
    pointerEvents: "none",
  },
  toast: {
    alignSelf: "center",
    maxWidth: "88%",
    flexDirection: "row",
    alignItems: "center",
    gap: spacing.sm,
    paddingHorizontal: spacing.md,
    paddingVertical: 10,
    borderRadius: radius.full,
    pointerEvents: "none",
    ...shadows.md,
  },
  text: { flexShrink: 1 },
});
