import { Image } from "expo-image";
import { useState } from "react";
import { type ImageSourcePropType, StyleSheet, View } from "react-native";
import { useWindowSize } from "@/platform/windowSize";
import { useDeviceClass } from "@/theme/deviceClass";
import { FadeInView } from "@/ui/moving/FadeInView";

interface FirstMeetingProps {
  figure: ImageSourcePropType;
  disc: string;
}

/** Nobody has spoken yet: the tutor comes forward, as large as the greeting leaves room for. Only a picture. */
export function FirstMeeting({ figure, disc }: FirstMeetingProps) {
  const { isPhone } = useDeviceClass();
  const { height } = useWindowSize();
  const [room, setRoom] = useState(0);
  const size = Math.min(isPhone ? 290 : 380, height * 0.36, (room - DISTANCE) / (1 + HEAD));
  return (
    <View onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.height)} style={styles.room}>
      {size >= LEAST ? <Tutor figure={figure} disc={disc} size={size} /> : null}
    </View>
  );
}

function Tutor({ figure, disc, size }: FirstMeetingProps & { size: number }) {
  const width = size * 1.02;
  const head = size * HEAD;
  // Large enough to reach from the head above the disc down to its lower curve, which cuts it.
  const picture = size * 1.42;
  const place = { top: -picture * HAIR_TOP, left: width / 2 - picture * MIDDLE };
  return (
    <FadeInView aria-hidden style={[styles.place, { width, height: size + head }]}>
      <View
        style={[styles.disc, { width: size, height: size, borderRadius: size / 2, backgroundColor: disc }]}
      />
      <View style={[styles.figure, { height: size + head, borderRadius: width / 2 }]}>
        <Image
          source={figure as number}
          contentFit="contain"
          style={[styles.picture, place, { width: picture, height: picture }]}
        />
      </View>
    </FadeInView>
  );
}

/** How far the head reaches above the disc, as a part of its size. */
const HEAD = 0.18;
/** To the greeting. */
const DISTANCE = 28;
/** A smaller tutor would be a mere dot. */
const LEAST = 96;

/** Where the tutor stands in the picture, as parts of its size; the waving hand takes room at the right. */
const HAIR_TOP = 48 / 302;
const MIDDLE = 165 / 302;

const styles = StyleSheet.create({
  room: { flexGrow: 1, flexShrink: 1, flexBasis: 0, justifyContent: "flex-end", pointerEvents: "none" },
  place: { alignSelf: "center", alignItems: "center", marginBottom: DISTANCE },
  disc: { position: "absolute", bottom: 0 },
  figure: {
    width: "100%",
    borderTopLeftRadius: 0,
    borderTopRightRadius: 0,
    overflow: "hidden",
  },
  picture: { position: "absolute" },
});
