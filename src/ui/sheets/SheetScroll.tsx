import { ScrollView, type ScrollViewProps, StyleSheet } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useDeviceClass } from "@/theme/deviceClass";
import { radius, spacing } from "@/theme/tokens";

/** What a bottom sheet keeps free below its content. */
export function useSheetFoot(): number {
  const { isPhone } = useDeviceClass();
  const { bottom } = useSafeAreaInsets();
  return isPhone ? Math.max(bottom, spacing.lg) : spacing.lg;
}

/** The last part of a bottom sheet: it scrolls down to the sheet's edge, and comes to rest above it. */
export function SheetScroll({ contentContainerStyle, ...props }: Omit<ScrollViewProps, "style">) {
  const { isPhone } = useDeviceClass();
  const foot = useSheetFoot();
  return (
    <ScrollView
      {...props}
      style={[styles.scroll, !isPhone && styles.inCard, { marginBottom: -foot }]}
      contentContainerStyle={[contentContainerStyle, { paddingBottom: foot }]}
    />
  );
}

const styles = StyleSheet.create({
  scroll: { flexGrow: 0, flexShrink: 1 },
  inCard: { borderBottomLeftRadius: radius.xl, borderBottomRightRadius: radius.xl },
});
