/*
 * Shows one cheer message as a radio button in the shape of a card, which swings into view and
 * reports a press. Which card is chosen is the parent's business and comes in through active. The
 * card's own state is one animated value, running from 0 to 1, that drives opacity and rotation
 * together. With an image, the picture fills the upper part and the icon moves to the corner;
 * without one, the icon stands there alone.
 */
import { Image } from "expo-image";
import { useEffect } from "react";
import { Animated, StyleSheet, type TextStyle, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useWindowDeviceClass } from "@/theme/deviceClass";
import { useReduceMotion } from "@/theme/reduceMotion";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { easeOut, timing, useAnimatedValue } from "@/ui/motion";
import { stickerIconName } from "./feedIcons";
import { Glyph } from "./Glyph";
import type { StickerMessage } from "./records";

interface StickerCardProps {
  message: StickerMessage;
  /** among the cards on show */
  place: number;
  active: boolean;
  onPress: () => void;
}

const TURN_MS = 220;
/**
 * Each place waits this much longer than the one before: place 0 starts at once, while place 3
 * waits 180 ms and is done after 400 ms.
 */
const STAGGER_MS = 60;

/** A message that can be sent. It turns up when it is drawn. */
export function StickerCard({ message: { icon, imageUrl, text }, place, active, onPress }: StickerCardProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { isPhone } = useWindowDeviceClass();
  const reduceMotion = useReduceMotion();
  // With reduced motion the value starts at its end, so the first frame already shows the card
  // flat and opaque.
  const turned = useAnimatedValue(reduceMotion ? 1 : 0);
  // The message is not among the dependencies. A mounted card that gets another message stays
  // turned up; to see it swing again, it has to be mounted anew, for instance under another key.
  useEffect(() => {
    const turn = timing(turned, {
      toValue: 1,
      duration: reduceMotion ? 0 : TURN_MS,
      delay: reduceMotion ? 0 : place * STAGGER_MS,
      easing: easeOut,
    });
    turn.start();
    // Stops the running turn before the next one starts or the card goes away, so that two timings
    // never drive one value.
    return () => turn.stop();
  }, [turned, place, reduceMotion]);

  // Halfway through, at 0.5, the card stands at 40 degrees and is half transparent.
  const rotateY = turned.interpolate({ inputRange: [0, 1], outputRange: ["80deg", "0deg"] });
  const ink = active ? colors.successText : colors.textTertiary;
  const side = isPhone ? 84 : 96;
  return (
    <Animated.View
      style={[styles.place, { opacity: turned, transform: [{ perspective: 600 }, { rotateY }] }]}
    >
      <AnalyticsPressable
        accessibilityRole="radio"
        accessibilityState={{ checked: active }}
        accessibilityLabel={text}
        onPress={onPress}
        style={dimsWhenPressed([styles.card, active && styles.active])}
      >
        {imageUrl ? (
          <>
            <Image
              source={imageUrl}
              cachePolicy="memory-disk"
              contentFit="contain"
              accessible={false}
              aria-hidden
              style={{ width: side, height: side }}
            />
            <View style={styles.corner}>
              <Glyph name={stickerIconName(icon)} size={16} color={ink} />
            </View>
          </>
        ) : (
          <View style={styles.icon}>
            <Glyph name={stickerIconName(icon)} size={32} color={ink} />
          </View>
        )}
        <View style={styles.words}>
          <ControlText numberOfLines={3} adjustsFontSizeToFit minimumFontScale={0.8} style={styles.text}>
            {text}
          </ControlText>
        </View>
      </AnalyticsPressable>
    </Animated.View>
  );
}

/**
 * In a wrapping row two cards fit side by side, since three times 40% is too much, and flexGrow
 * shares out what is left. The 54 of words is three times the lineHeight of 18 in text, so the two
 * have to change together.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    place: { flexGrow: 1, flexBasis: "40%" },
    card: {
      flexGrow: 1,
      alignItems: "center",
      paddingTop: spacing.sm,
      paddingBottom: 10,
      paddingHorizontal: 10,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: radius.lg,
    },
    active: { borderColor: colors.accent, backgroundColor: colors.accentSubtle },
    corner: { position: "absolute", top: 9, right: 9 },
    icon: { height: 56, justifyContent: "center" },
    // As high as three lines, so that nothing moves when others are drawn.
    words: { minHeight: 54, justifyContent: "center" },
    text: {
      fontSize: 13,
      lineHeight: 18,
      color: colors.textPrimary,
      textAlign: "center",
      ...({ textWrap: "balance" } as TextStyle),
    },
  });
