/*
 * Steers a stream lab with buttons and shows what it reports. The page opens one lab when it
 * mounts, and the lab answers through the state setter with its current job and a line of news.
 * That job decides which buttons are enabled, so a second one is not started over the first.
 * Played time and loudness change too often to be told that way and are polled while a stream
 * plays. The question to the audio module at the bottom goes past the lab.
 */
import { useEffect, useState } from "react";
import { View } from "react-native";
import { ExamplePage, Examples } from "@/gallery/Examples";
import { createStreamLab, inSeconds, type LabState, type StreamLab } from "@/gallery/streamLab";
import { nativePcmStreamPlayer } from "@/platform/sound/pcmAudio";
import { useTheme } from "@/theme/ThemeProvider";
import { radius } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { Text } from "@/ui/controls/Text";

/** Speech as it streams in from a tutor, and the microphone of a call. */
export function StreamsPage() {
  // Undefined until the effect has run, which is why the handlers use `lab?.` and a press before
  // that does nothing.
  const [lab, setLab] = useState<StreamLab>();
  // The lab tells nothing until its first job begins, so the idle state has to be supplied here.
  const [state, setState] = useState<LabState>({ busy: null, news: "Quiet" });
  const [facts, setFacts] = useState("");
  useEffect(() => {
    // Opened in an effect and not while rendering, because it attaches a native listener that must
    // be removed again.
    const opened = createStreamLab(setState);
    setLab(opened);
    // Leaving the page in the middle of a job ends that job and gives its audio lease back.
    return () => opened.close();
  }, []);

  const showFacts = async () =>
    setFacts(JSON.stringify(await nativePcmStreamPlayer?.getDiagnosticInfo?.(), null, 2));

  return (
    <ExamplePage>
      <Text accessibilityRole="alert" weight="semibold">
        {state.news}
      </Text>
      <Examples title="A streamed reply">
        <AppButton title="Stream ten seconds" disabled={state.busy !== null} onPress={() => lab?.play(10)} />
        <AppButton title="Stream a minute" disabled={state.busy !== null} onPress={() => lab?.play(60)} />
        <AppButton title="Stream ten minutes" disabled={state.busy !== null} onPress={() => lab?.play(600)} />
        <AppButton
          title="Render ten minutes"
          variant="secondary"
          disabled={state.busy !== null}
          onPress={() => lab?.render(600)}
        />
        <AppButton
          title="Interrupt"
          variant="secondary"
          disabled={state.busy !== "playing"}
          onPress={() => lab?.interrupt()}
        />
        {state.busy === "playing" && lab && <Progress lab={lab} />}
      </Examples>
      <Examples title="The microphone">
        {state.busy === "listening" ? (
          <AppButton title="Stop listening" onPress={() => lab?.stopListening()} />
        ) : (
          <AppButton title="Listen" disabled={state.busy !== null} onPress={() => lab?.listen()} />
        )}
        <AppButton
          title="Hear it again"
          variant="secondary"
          disabled={state.busy !== null}
          onPress={() => lab?.playRecording()}
        />
      </Examples>
      <Examples title="What the audio module tells">
        <AppButton title="Ask" variant="secondary" onPress={showFacts} />
        {facts !== "" && <Text size="sm">{facts}</Text>}
      </Examples>
    </ExamplePage>
  );
}

/**
 * Mounted only while a stream plays, so its timer does not outlive the playing.
 */
function Progress({ lab }: { lab: StreamLab }) {
  const { colors } = useTheme();
  const [shown, setShown] = useState({ playedMs: 0, level: 0 });
  useEffect(() => {
    // Ten times a second, both values are put into one object and cost a single render.
    const timer = setInterval(() => setShown({ playedMs: lab.playedMs(), level: lab.level() }), 100);
    return () => clearInterval(timer);
  }, [lab]);
  // The loudness is tripled before it becomes a width: a level of 0.2 fills 60% of the bar, and
  // from a third upwards it stays at 100%.
  return (
    <View style={{ gap: 8 }}>
      <Text color="textSecondary">{inSeconds(shown.playedMs)}</Text>
      <View style={{ height: 8, borderRadius: radius.full, backgroundColor: colors.accentSubtle }}>
        <View
          style={{
            height: 8,
            width: `${Math.min(100, shown.level * 300)}%`,
            borderRadius: radius.full,
            backgroundColor: colors.accent,
          }}
        />
      </View>
    </View>
  );
}
