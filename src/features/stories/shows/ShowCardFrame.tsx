/*
 * Lays out a pressable card: picture, title and meta line in a row with an arrow, and any children
 * below it. The whole card is one button with one spoken label, put together from title, meta and
 * progress.
 */
import ChevronRight from "lucide-react-native/icons/chevron-right";
import type { ReactNode } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { PressableScale } from "@/ui/controls/PressableScale";
import { Text } from "@/ui/controls/Text";
import { humanizeTitle } from "./humanizeTitle";

interface ShowCardFrameProps {
  /**
   * The raw title; it is humanised both for the eye and for the spoken label, so the two agree.
   */
  title: string;
  meta: string;
  /**
   * Hidden from screen readers, so it must not carry anything that the texts leave out.
   */
  picture: ReactNode;
  /** What a screen reader says besides: how far the learner is. */
  progress: string;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
  /**
   * Sits under the head row, inside the same pressable.
   */
  children?: ReactNode;
}

/** A show in a list. */
export function ShowCardFrame({
  title,
  meta,
  picture,
  progress,
  onPress,
  style,
  children,
}: ShowCardFrameProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  return (
    <PressableScale
      accessibilityRole="button"
      accessibilityLabel={`${humanizeTitle(title)}, ${meta}, ${progress}`}
      onPress={onPress}
      style={style}
      containerStyle={styles.card}
    >
      <View style={styles.head}>
        <View aria-hidden>{picture}</View>
        <View style={styles.texts}>
          <Text weight="semibold" numberOfLines={1} style={styles.title}>
            {humanizeTitle(title)}
          </Text>
          <Text size="sm" color="textSecondary" numberOfLines={1}>
            {meta}
          </Text>
        </View>
        <ChevronRight size={20} color={colors.textTertiary} />
      </View>
      {children}
    </PressableScale>
  );
}

/**
 * `texts` takes the width that picture and arrow leave, which lets a long title be cut to one line
 * without pushing the arrow out.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: {
      gap: 12,
      padding: 14,
      borderRadius: 20,
      borderCurve: "continuous",
      backgroundColor: colors.surface,
    },
    head: { flexDirection: "row", alignItems: "center", gap: 14 },
    texts: { flex: 1, gap: 3 },
    title: { fontSize: 17 },
  });
