import { createContext, useContext } from "react";
import { FlatList, type FlatListProps, ScrollView, type ScrollViewProps, StyleSheet } from "react-native";
import { useDeviceClass } from "@/theme/deviceClass";
import { radius } from "@/theme/tokens";

/** What the sheet or drawer around keeps free below its content. */
export const SheetFoot = createContext(0);

/** The last part of a sheet or drawer: it scrolls down to the edge, and comes to rest above it. */
export function SheetScroll({ contentContainerStyle, ...props }: Omit<ScrollViewProps, "style">) {
  return <ScrollView {...props} {...useDownToTheEdge(contentContainerStyle)} />;
}

/** The same for a list. */
export function SheetList<Item>({ contentContainerStyle, ...props }: Omit<FlatListProps<Item>, "style">) {
  return <FlatList {...props} {...useDownToTheEdge(contentContainerStyle)} />;
}

function useDownToTheEdge(contentContainerStyle: ScrollViewProps["contentContainerStyle"]) {
  const { isPhone } = useDeviceClass();
  const foot = useContext(SheetFoot);
  return {
    style: [styles.scroll, !isPhone && styles.inCard, { marginBottom: -foot }],
    contentContainerStyle: [contentContainerStyle, { paddingBottom: foot }],
  };
}

const styles = StyleSheet.create({
  scroll: { flexGrow: 0, flexShrink: 1 },
  inCard: { borderBottomLeftRadius: radius.xl, borderBottomRightRadius: radius.xl },
});
