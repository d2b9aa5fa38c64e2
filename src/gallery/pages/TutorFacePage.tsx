/*
 * Shows a chosen tutor's animated face in a live greeting, in three fixed states and on a stage.
 * The chosen name is part of the React keys below it, so another tutor brings new components
 * instead of new props for the old ones. In the greeting, the voice from the hook drives both the
 * state and the sound of the face. The other faces have no voice and share a feed and a getter
 * that stay silent.
 */
import { useState } from "react";
import { View } from "react-native";
import { splitTone } from "@/features/talk/call/tones/splitImmersivePalette";
import { AvatarTeacherView } from "@/features/tutors/tutorFace/AvatarTeacherView";
import { createAvatarAssetCall } from "@/features/tutors/tutorFace/avatarAssetCall";
import { AvatarFeedHub } from "@/features/tutors/tutorFace/avatarFeedHub";
import { AvatarGlow } from "@/features/tutors/tutorFace/glow/AvatarGlow";
import { personaGlowHue } from "@/features/tutors/tutorFace/glow/glowMotion";
import { ExamplePage, Examples } from "@/gallery/Examples";
import { useTutorGreeting } from "@/gallery/useTutorGreeting";
import { useTheme } from "@/theme/ThemeProvider";
import { AppButton } from "@/ui/controls/AppButton";
import { Text } from "@/ui/controls/Text";

const TUTORS = ["jasmine", "kai", "savage", "quirky"];
const STATES = ["waiting", "hearing", "thinking"];
const SIZE = { width: 252, height: 320 };
/**
 * Made once for the module, so faces without a voice get the same object on each render. Nothing
 * on this page puts sound into it.
 */
const silence = new AvatarFeedHub();
const nothing = () => 0;

/** The living tutors as they are seen in a call and on the stage on which one chooses them. */
export function TutorFacePage() {
  // Choosing "kai" turns the key "jasmine-waiting" into "kai-waiting": the old face unmounts, and
  // the new one begins with its own asset call and the status "loading".
  const [tutor, setTutor] = useState("jasmine");
  return (
    <ExamplePage>
      <Examples title="Who" row>
        {TUTORS.map((key) => (
          <AppButton key={key} title={key} variant="secondary" onPress={() => setTutor(key)} />
        ))}
      </Examples>
      <Greeting key={tutor} tutor={tutor} />
      <Examples title="Listening, thinking, on a stage" row>
        {STATES.map((state) => (
          <Face key={`${tutor}-${state}`} tutor={tutor} state={state} />
        ))}
        <Face key={`${tutor}-stage`} tutor={tutor} state="idle" place="stage" />
      </Examples>
    </ExamplePage>
  );
}

function Greeting({ tutor }: { tutor: string }) {
  const { voice, news, call, hangUp } = useTutorGreeting(tutor);
  // Every other phase is shown as "waiting", also before the call and after it.
  const isSpeaking = voice.state.phase === "speaking";
  return (
    <Examples title="In a call">
      <Text accessibilityRole="alert" weight="semibold">
        {news}
      </Text>
      <Face tutor={tutor} state={isSpeaking ? "speaking" : "waiting"} voice={voice} />
      <Text>{voice.revealText}</Text>
      {voice.connectionPhase === "idle" ? (
        <AppButton title="Call" onPress={call} />
      ) : (
        <AppButton title="Hang up" onPress={hangUp} />
      )}
    </Examples>
  );
}

interface FaceProps {
  tutor: string;
  state: string;
  /**
   * Both getters are passed on detached from their object, so they must work without `this`. When
   * the voice is missing, the face reads zeros and takes the silent feed instead.
   */
  voice?: { getAudioPlayedMs(): number; getPlaybackRms(): number };
  place?: "call" | "stage";
}

/**
 * A face in a call asks for its background with `true` in either theme; only on the stage does the
 * theme decide. In the light theme the stage therefore differs from the faces beside it.
 */
function Face({ tutor, state, voice, place = "call" }: FaceProps) {
  const { isDark } = useTheme();
  // The initialiser runs once per mounted face, and the setter is dropped, so the asset call stays
  // the same through all renders.
  const [assetCall] = useState(() => createAvatarAssetCall("gallery"));
  // The avatar stays hidden until it reports "ready"; the glow behind it is drawn from the start.
  const [status, setStatus] = useState("loading");
  return (
    <View
      style={{
        ...SIZE,
        overflow: "hidden",
        backgroundColor: splitTone(tutor, place === "call" || isDark).bg,
      }}
    >
      <AvatarGlow
        state={state}
        hue={personaGlowHue(tutor)}
        theme={isDark ? "dark" : "light"}
        getPlaybackRms={voice?.getPlaybackRms ?? nothing}
        style={SIZE}
      />
      <AvatarTeacherView
        personaKey={tutor}
        assetCall={assetCall}
        sessionState={state}
        getAudioPlayedMs={voice?.getAudioPlayedMs ?? nothing}
        onStatus={setStatus}
        visible={status === "ready"}
        feed={voice ? undefined : silence}
        place={place}
        style={SIZE}
      />
    </View>
  );
}
