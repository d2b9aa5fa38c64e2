import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { LAYOUT_MAX_WIDTHS, useDeviceClass } from "@/theme/deviceClass";
import { CLIPPED } from "./clipped";

interface HeroArtColumnProps {
  maxWidth?: number;
  /** The art ends where the text column ends; else it may stand out a little. */
  alignToText?: boolean;
  children?: ReactNode;
}

const OVERHANG = 24;

/** On wide screens the art of a hero stays beside its text instead of at the edge of the screen. */
export function HeroArtColumn({
  maxWidth = LAYOUT_MAX_WIDTHS.generic,
  alignToText = false,
  children,
}: HeroArtColumnProps) {
  const { isPhone } = useDeviceClass();
  if (isPhone) return <>{children}</>;
  return (
    <View style={styles.layer}>
      <View style={[styles.column, { maxWidth: alignToText ? maxWidth : maxWidth + 2 * OVERHANG }]}>
        {children}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, alignItems: "center", pointerEvents: "box-none" },
  column: { width: "100%", height: "100%", overflow: CLIPPED, pointerEvents: "box-none" },
});
