import { Image } from "expo-image";
import UserRound from "lucide-react-native/icons/user-round";
import { useEffect, useEffectEvent, useState } from "react";
import { Animated, type ImageSourcePropType } from "react-native";
import { useReduceMotion } from "@/theme/reduceMotion";
import { useTheme } from "@/theme/ThemeProvider";
import { easeIn, easeOut, timing, useAnimatedValue } from "@/ui/motion";
import { FadeInView } from "@/ui/moving/FadeInView";

interface HeroFigureProps {
  source?: ImageSourcePropType | null;
  /** who it is */
  name?: string;
  size: number;
}

const SINK_MS = 160;
const RISE_MS = 280;
/** A tutor is known a moment after the start; until then nobody stands there, rather than a stranger. */
const STRANGER_MS = 800;

const identify = (source: HeroFigureProps["source"]) => JSON.stringify(source ?? null);

/** The tutor comes up from behind the page, and makes room for the next one in the same way. */
export function HeroFigure({ source, name, size }: HeroFigureProps) {
  const { colors } = useTheme();
  const reduceMotion = useReduceMotion();
  const [shown, setShown] = useState(source);
  const [loaded, setLoaded] = useState("");
  const [failed, setFailed] = useState("");
  const sunk = useAnimatedValue(1);

  const wanted = identify(source);
  const identity = identify(shown);
  const isAnybodyThere = loaded === identity;
  const isUp = isAnybodyThere && wanted === identity;

  const letNextCome = useEffectEvent(() => setShown(source));
  const moveFigure = useEffectEvent(() =>
    timing(sunk, {
      toValue: isUp ? 0 : 1,
      duration: reduceMotion ? 0 : isUp ? RISE_MS : SINK_MS,
      easing: isUp ? easeOut : easeIn,
    }),
  );
  useEffect(() => {
    if (!isAnybodyThere) {
      letNextCome();
      return;
    }
    const motion = moveFigure();
    motion.start(({ finished }) => {
      if (finished && !isUp) letNextCome();
    });
    return () => motion.stop();
  }, [isAnybodyThere, isUp, wanted]);

  if (!shown || identity === failed) {
    return (
      <FadeInView delay={STRANGER_MS}>
        <UserRound size={80} color={colors.textSecondary} />
      </FadeInView>
    );
  }
  const translateY = sunk.interpolate({ inputRange: [0, 1], outputRange: [0, size * 0.75] });
  return (
    <Animated.View style={{ transform: [{ translateY }] }}>
      <Image
        key={identity}
        source={shown as number}
        accessibilityLabel={name}
        contentFit="contain"
        // Out of sight, a browser would not load it before it is needed.
        loading="eager"
        priority="high"
        onLoad={() => setLoaded(identity)}
        onError={() => setFailed(identity)}
        style={{ width: size, height: size }}
      />
    </Animated.View>
  );
}
