import ArrowLeftRight from "lucide-react-native/icons/arrow-left-right";
import { type ImageSourcePropType, StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useDeviceClass } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { HeroArtColumn } from "@/ui/HeroArtColumn";
import { HeroFigure } from "./HeroFigure";

interface HeroPortraitProps {
  source?: ImageSourcePropType | null;
  name?: string;
  label: string;
  onPress: () => void;
  switchLabel: string;
  onPressSwitch: () => void;
}

const BOX = 302;
const SWITCH = 32;
/** What lies below the hero's edge and to the right of the screen, or of the text column, is cut off. */
const BELOW = 19;
const BESIDE = { phone: 74, tablet: 48 };

/** The tutor, larger than life, with the button for another one. */
export function HeroPortrait({
  source,
  name,
  label,
  onPress,
  switchLabel,
  onPressSwitch,
}: HeroPortraitProps) {
  const { colors, isDark } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { isPhone } = useDeviceClass();
  const bubble = [styles.bubble, { opacity: isDark ? 0.1 : 0.42 }];
  const beside = isPhone ? BESIDE.phone : BESIDE.tablet;
  return (
    <HeroArtColumn alignToText>
      <View style={[styles.box, { right: -beside }]}>
        <View aria-hidden style={[bubble, styles.disc]} />
        {isPhone ? null : (
          <>
            <View aria-hidden style={[bubble, styles.largeBubble]} />
            <View aria-hidden style={[bubble, styles.smallBubble]} />
          </>
        )}
        <AnalyticsPressable
          accessibilityRole="button"
          accessibilityLabel={label}
          analyticsTarget="persona_switch"
          onPress={onPress}
          style={styles.portrait}
        >
          <HeroFigure source={source} name={name} size={BOX} />
        </AnalyticsPressable>
        <AnalyticsPressable
          accessibilityRole="button"
          accessibilityLabel={switchLabel}
          analyticsTarget="persona_switch"
          hitSlop={6}
          onPress={onPressSwitch}
          style={({ pressed }) => [styles.switch, { right: beside + 16 }, pressed && styles.pressed]}
        >
          <ArrowLeftRight size={15} color={colors.homeHeroChipText} />
        </AnalyticsPressable>
      </View>
    </HeroArtColumn>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    box: { position: "absolute", bottom: -BELOW, width: BOX, height: BOX, pointerEvents: "box-none" },
    bubble: {
      position: "absolute",
      borderRadius: 97,
      backgroundColor: "#FFFFFF",
      pointerEvents: "none",
    },
    disc: { left: 60, top: 66, width: 194, height: 194 },
    largeBubble: { left: 8, top: 92, width: 34, height: 34 },
    smallBubble: { left: -24, top: 66, width: 16, height: 16 },
    portrait: { width: BOX, height: BOX, alignItems: "center", justifyContent: "center" },
    switch: {
      position: "absolute",
      bottom: 41,
      width: SWITCH,
      height: SWITCH,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: SWITCH / 2,
      backgroundColor: colors.homeHeroChipBg,
      shadowColor: "#000",
      shadowOffset: { width: 0, height: 2 },
      shadowOpacity: 0.18,
      shadowRadius: 5,
    },
    pressed: { opacity: 0.62, transform: [{ scale: 0.94 }] },
  });
