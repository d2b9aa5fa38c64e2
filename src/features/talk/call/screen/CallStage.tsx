import { useId } from "react";
import { StyleSheet, View } from "react-native";
import Svg, { RadialGradient, Rect, Stop } from "react-native-svg";
import { useImmersiveIsDark, useVoiceImmersiveColors } from "@/features/talk/call/immersivePalette";
import type { RealtimeSessionHandle } from "@/features/talk/call/session/callHandle";
import { MobileWaveformVisualizer } from "@/features/talk/call/wave/MobileWaveformVisualizer";
import { AvatarTeacherView } from "@/features/tutors/tutorFace/AvatarTeacherView";
import type { AvatarCallLayout } from "@/features/tutors/tutorFace/avatarCallLayout";
import { AvatarGlow } from "@/features/tutors/tutorFace/glow/AvatarGlow";
import { personaGlowHue } from "@/features/tutors/tutorFace/glow/glowMotion";
import { useWindowSize } from "@/platform/windowSize";
import type { RealtimeVoiceVisualState } from "@/voice/session/visualState";
import type { CallAvatar } from "./useCallAvatar";

interface CallStageProps extends Pick<RealtimeSessionHandle, "getPlaybackRms" | "getAudioPlayedMs"> {
  personaKey: string;
  visualState: RealtimeVoiceVisualState;
  layout: AvatarCallLayout;
  avatar: CallAvatar;
  hasEnded: boolean;
}

/** The tutor on the lit stage of a call: as a living figure, or as a wave. */
export function CallStage({ personaKey, visualState, layout, avatar, hasEnded, ...voice }: CallStageProps) {
  const isDark = useImmersiveIsDark();
  return (
    <>
      <StageLight />
      <AvatarGlow
        state={visualState}
        hue={personaGlowHue(personaKey)}
        theme={isDark ? "dark" : "light"}
        getPlaybackRms={voice.getPlaybackRms}
        style={[styles.placed, avatar.isVisible ? layout.glow : layout.glowWave]}
      />
      {avatar.isEnabled && !hasEnded && (
        // Not interactive: browsers would keep touches on it from the rest of the call, and it does nothing with them.
        <AvatarTeacherView
          key={`${personaKey} ${avatar.reloads}`}
          personaKey={personaKey}
          assetCall={avatar.assetCall}
          sessionState={visualState}
          getAudioPlayedMs={voice.getAudioPlayedMs}
          onStatus={avatar.onStatus}
          visible={avatar.isVisible}
          style={[styles.placed, layout.teacher]}
        />
      )}
      {visualState !== "connecting" && !avatar.isVisible && (
        <View style={[styles.placed, styles.wave, layout.wave]}>
          <MobileWaveformVisualizer sessionState={visualState} {...voice} />
        </View>
      )}
    </>
  );
}

function StageLight() {
  const { split } = useVoiceImmersiveColors();
  const { width, height } = useWindowSize();
  const id = useId();
  if (!split) return null;
  const place = `translate(${width * 0.3} ${height * 0.42}) scale(${width * 1.2} ${height * 0.95})`;
  return (
    <View style={styles.light} aria-hidden>
      <Svg width={width} height={height}>
        <RadialGradient id={id} gradientUnits="userSpaceOnUse" cx={0} cy={0} r={1} gradientTransform={place}>
          <Stop offset={0} stopColor={split.bgLift} />
          <Stop offset={0.64} stopColor={split.bg} />
        </RadialGradient>
        <Rect width={width} height={height} fill={`url(#${id})`} />
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({
  placed: { position: "absolute" },
  wave: { justifyContent: "center", pointerEvents: "none" },
  light: { ...StyleSheet.absoluteFill, pointerEvents: "none" },
});
