import { Image } from "expo-image";
import { StyleSheet, View } from "react-native";
import { useUserStore } from "@/data/userStore";
import { useCustomPersonas } from "@/features/tutors/queries";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { OceanAvatar } from "@/ui/drawings/OceanAvatar";
import { Swells } from "@/ui/drawings/Swells";
import { resolvePersonaLook } from "./tutorLooks";

/** How far the first card of the page covers the band. */
export const CARD_OVER_BAND = 22;
const TUTOR = 160;

/** The tutor thinks of the learner. */
export function ProfileBand({ personaKey }: { personaKey: string }) {
  const { isDark } = useTheme();
  const styles = useThemedStyles(createStyles);
  const uid = useUserStore((state) => state.uid);
  const tutor = resolvePersonaLook("musing", personaKey, useCustomPersonas().data);
  return (
    <View aria-hidden style={styles.band}>
      <Swells />
      <View style={[styles.thought, !tutor && styles.alone]}>
        <OceanAvatar seed={uid} size={52} />
      </View>
      {tutor ? (
        <>
          <View style={[styles.disc, { opacity: isDark ? 0.1 : 0.42 }]} />
          <View style={[styles.bubble, styles.larger]} />
          <View style={[styles.bubble, styles.smaller]} />
          <Image accessible={false} source={tutor as number} style={styles.tutor} />
        </>
      ) : null}
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    band: {
      height: 136,
      alignItems: "center",
      overflow: "hidden",
      pointerEvents: "none",
      backgroundColor: colors.homeHeroBg,
    },
    // Everything is placed from the middle of the band.
    thought: {
      position: "absolute",
      top: 14,
      left: "50%",
      marginLeft: -124,
      borderWidth: 3,
      borderColor: "rgba(255,255,255,0.9)",
      borderRadius: 29,
    },
    alone: { top: 28, marginLeft: -29 },
    disc: {
      position: "absolute",
      top: 14,
      left: "50%",
      width: 136,
      height: 136,
      marginLeft: -56,
      borderRadius: 68,
      backgroundColor: "#FFFFFF",
    },
    bubble: { position: "absolute", left: "50%", backgroundColor: "rgba(255,255,255,0.75)" },
    larger: { top: 69, width: 12, height: 12, marginLeft: -68, borderRadius: 6 },
    smaller: { top: 82, width: 6, height: 6, marginLeft: -53, borderRadius: 3 },
    tutor: {
      position: "absolute",
      top: 16,
      left: "50%",
      width: TUTOR,
      height: TUTOR / 1.2,
      marginLeft: -64,
    },
  });
