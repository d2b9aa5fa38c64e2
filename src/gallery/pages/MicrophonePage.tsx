/*
 * Shows what a spoken turn gives, its news, duration and text, next to the level of the
 * microphone, with a sentence that can be read aloud. The turn comes from one hook and the speech
 * from another, and the page joins them in its layout only. The waveform reads the level stores
 * directly instead of getting its values from the page.
 */
import { useSyncExternalStore } from "react";
import { View } from "react-native";
import {
  getVoiceInputVolumeSnapshot,
  getVoiceInputWaveformSnapshot,
  subscribeVoiceInputVolume,
  subscribeVoiceInputWaveform,
} from "@/audio/levelStore";
import { useTextToSpeech } from "@/audio/tts/useTextToSpeech";
import { ExamplePage, Examples } from "@/gallery/Examples";
import { inSeconds } from "@/gallery/streamLab";
import { useSpokenTurn } from "@/gallery/useSpokenTurn";
import { useTheme } from "@/theme/ThemeProvider";
import { radius } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { Text } from "@/ui/controls/Text";

const SENTENCE = "The keeper counted the ships each evening, and not one of them had ever come back.";

/** The learner's voice: heard, shown and understood. A text that is being spoken gives way to it. */
export function MicrophonePage() {
  // isRecording swaps the two buttons, so speak is offered only outside a recording and finish
  // only during one.
  const { isRecording, recordingDurationMs, news, text, sent, speak, finish } = useSpokenTurn();
  const speech = useTextToSpeech("sentence");
  return (
    <ExamplePage>
      <Text accessibilityRole="alert" weight="semibold">
        {news}
      </Text>
      <Examples title="Speak">
        {isRecording ? (
          <AppButton title="Done" onPress={finish} />
        ) : (
          <AppButton title="Speak" onPress={speak} />
        )}
        <Waveform />
        <Text color="textSecondary">{inSeconds(recordingDurationMs)}</Text>
        <Text>{text || "…"}</Text>
        <Text color="textSecondary">{sent}</Text>
      </Examples>
      <Examples title="Listen">
        <Text color="textSecondary">{speech.isPlaying ? "The keeper is speaking" : "Silence"}</Text>
        <AppButton title="Hear a sentence" variant="secondary" onPress={() => speech.speak(SENTENCE, "en")} />
      </Examples>
    </ExamplePage>
  );
}

/**
 * The full height of a bar, in layout units, and of the row that holds the bars.
 */
const HEIGHT = 64;

function Waveform() {
  const { colors } = useTheme();
  // Both snapshots must stay identical between changes, since React compares them with Object.is
  // and would otherwise render again and again. The subscriptions sit in this component so that
  // they redraw the bars and not the page.
  const waveform = useSyncExternalStore(subscribeVoiceInputWaveform, getVoiceInputWaveformSnapshot);
  const level = useSyncExternalStore(subscribeVoiceInputVolume, getVoiceInputVolumeSnapshot);
  // Level and bars are treated as shares of 1. A level of 0.42 is announced as 42, and a bar of
  // 0.5 is 32 high. A bar of 0.01 would be 0.64, so it is raised to 2 and silence still shows a
  // line.
  return (
    <View
      accessibilityRole="progressbar"
      accessibilityLabel="Level"
      accessibilityValue={{ min: 0, max: 100, now: Math.round(level * 100) }}
      style={{ height: HEIGHT, flexDirection: "row", alignItems: "center", gap: 1 }}
    >
      {waveform.map((bar, index) => (
        <View
          // biome-ignore lint/suspicious/noArrayIndexKey: a bar is its place
          key={index}
          style={{
            flex: 1,
            height: Math.max(2, bar * HEIGHT),
            borderRadius: radius.full,
            backgroundColor: level > 0 ? colors.accent : colors.border,
          }}
        />
      ))}
    </View>
  );
}
