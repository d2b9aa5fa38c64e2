/*
 * Draws the tutor's figure rising out of a coloured disc, sized to the window and hidden from
 * screen readers and touches.
 */
import { Image } from "expo-image";
import { type ImageSourcePropType, StyleSheet, View } from "react-native";
import { useWindowSize } from "@/platform/windowSize";
import { useDeviceClass } from "@/theme/deviceClass";
import { FadeInView } from "@/ui/FadeInView";

interface FirstMeetingProps {
  figure: ImageSourcePropType;
  disc: string;
}

/** Nobody has spoken yet: the tutor comes forward. Only a picture. */
export function FirstMeeting({ figure, disc }: FirstMeetingProps) {
  const { isPhone } = useDeviceClass();
  const { height } = useWindowSize();
  // The height limits the disc in low windows. On a phone 800 high, 800 * 0.36 = 288 is used; at
  // 900 it would be 324, so the cap of 290 holds.
  const size = Math.min(isPhone ? 290 : 380, height * 0.36);
  const figureSize = size * 1.02;
  // Extra height above the disc for the head. With a disc of 288 it is 51.84, which makes the
  // whole picture 339.84 high, with the disc at its bottom.
  const head = size * 0.18;
  return (
    <FadeInView aria-hidden style={[styles.place, { width: figureSize, height: size + head }]}>
      <View
        style={[styles.disc, { width: size, height: size, borderRadius: size / 2, backgroundColor: disc }]}
      />
      {/* The lower curve of the disc cuts the figure, and its head stays free. */}
      <View style={[styles.figure, { height: size + head, borderRadius: figureSize / 2 }]}>
        <Image
          source={figure as number}
          contentFit="contain"
          style={{ width: figureSize, height: figureSize }}
        />
      </View>
    </FadeInView>
  );
}

const styles = StyleSheet.create({
  place: { alignSelf: "center", alignItems: "center", marginBottom: 28, pointerEvents: "none" },
  disc: { position: "absolute", bottom: 0 },
  figure: {
    width: "100%",
    borderTopLeftRadius: 0,
    borderTopRightRadius: 0,
    overflow: "hidden",
  },
});
