/*
 * Shows tutors as round pictures with a ring around the selected one and, where given, a badge
 * over the lower edge. The strip builds the items once and chooses between a spread row and a
 * scrolling one by their number. Each picture handles its own failure and gives way to an icon.
 */
import { Image } from "expo-image";
import UserRound from "lucide-react-native/icons/user-round";
import { useState } from "react";
import { type ImageSourcePropType, ScrollView, StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { splitHexA } from "@/features/tutors/splitColors";
import { radius } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import type { TutorStagePalette } from "./palette";

export interface AvatarStripItem {
  /**
   * Has to differ from item to item, as React tells them apart by it.
   */
  key: string;
  label: string;
  /**
   * Null shows the icon of a person instead.
   */
  source: ImageSourcePropType | null;
  selected: boolean;
  badge?: string;
  onPress: () => void;
}

interface AvatarStripProps {
  items: AvatarStripItem[];
  palette: TutorStagePalette;
}

/**
 * An item is 52 wide: 44 for the picture, 4 for the padding and 4 for the border. Five take 260
 * and the row's padding 20, and what is left is spread between them. Six with gaps of 14 would
 * need 382, so from six on the strip scrolls.
 */
const FITTING = 5;

/** The tutors side by side. */
export function AvatarStrip({ items, palette }: AvatarStripProps) {
  const thumbs = items.map((item) => <StripItem key={item.key} item={item} palette={palette} />);
  if (items.length <= FITTING) return <View style={[styles.row, styles.spread]}>{thumbs}</View>;
  return (
    <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.row}>
      {thumbs}
    </ScrollView>
  );
}

function StripItem({ item, palette }: { item: AvatarStripItem; palette: TutorStagePalette }) {
  const { label, source, selected, badge, onPress } = item;
  // Only the selected item glows, and only on a dark palette. The ring of the others is
  // transparent instead of absent, so selecting one moves nothing.
  const glow = selected && palette.dark && { boxShadow: `0 0 8px ${splitHexA(palette.thumbRing, 0.45)}` };
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ selected }}
      hitSlop={4}
      onPress={onPress}
      style={styles.item}
    >
      <View style={[styles.ring, glow, { borderColor: selected ? palette.thumbRing : "transparent" }]}>
        <StripThumb source={source} palette={palette} dimmed={palette.dark && !selected} />
      </View>
      {badge ? (
        <View style={[styles.badge, { backgroundColor: palette.bg }]}>
          <ControlText
            numberOfLines={1}
            style={[styles.badgeText, { color: palette.badgeFg, backgroundColor: palette.badgeBg }]}
          >
            {badge}
          </ControlText>
        </View>
      ) : null}
    </AnalyticsPressable>
  );
}

interface StripThumbProps {
  source: ImageSourcePropType | null;
  palette: TutorStagePalette;
  dimmed: boolean;
}

function StripThumb({ source, palette, dimmed }: StripThumbProps) {
  const [failed, setFailed] = useState("");
  // A source may be a new object at each render, so failures are remembered by content: the same
  // picture is not tried again, but another one is.
  const identity = JSON.stringify(source);
  // Shared by picture and icon, so that a failure does not change the size of the item.
  const look = [styles.thumb, dimmed && styles.dimmed];
  if (source && identity !== failed) {
    // The cast only satisfies the compiler; the source is passed on unchanged.
    return <Image source={source as number} style={look} onError={() => setFailed(identity)} />;
  }
  return (
    <View style={[look, { backgroundColor: palette.dark ? palette.roundBg : palette.cellBorder }]}>
      <UserRound size={22} color={palette.tx3} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", gap: 14, paddingBottom: 10 },
  spread: { justifyContent: "space-between", gap: 0, paddingHorizontal: 10 },
  item: { alignItems: "center" },
  ring: { padding: 2, borderWidth: 2, borderRadius: radius.full },
  thumb: {
    width: 44,
    height: 44,
    borderRadius: 22,
    alignItems: "center",
    justifyContent: "center",
    overflow: "hidden",
  },
  dimmed: { opacity: 0.82 },
  // What lets something through needs a ground over a picture.
  // Wider than the picture, it moves no neighbour.
  badge: { marginTop: -12, marginHorizontal: -20, borderRadius: radius.full, overflow: "hidden" },
  badgeText: { paddingHorizontal: 6, paddingVertical: 1, fontSize: 9.5, lineHeight: 13, fontWeight: "600" },
});
