/*
 * Puts the word text-to-speech hook through its paces and shows beside it who takes the audio
 * session and what the log says about both. A press hands a text and its language to the hook,
 * whose flags come back as one line of state. The rival below never talks to the hook here: the
 * two meet only in the audio session, where a lease decides who has the sound. The list of steps
 * reads the diagnostics log itself, so it needs nothing from either of them.
 */
import { useEffect, useState, useSyncExternalStore } from "react";
import type { AudioLease } from "@/audio/audioLease";
import { acquireAudio, releaseAudio } from "@/audio/session";
import { useTextToSpeech } from "@/audio/tts/useTextToSpeech";
import { useAuthStore } from "@/data/authStore";
import { ExamplePage, Examples } from "@/gallery/Examples";
import { getRecentDiagnosticEntries, subscribeAppDiagnostics } from "@/services/diagnostics/log";
import { AppButton } from "@/ui/controls/AppButton";
import { Text } from "@/ui/controls/Text";

const TEXTS: [text: string, language: string][] = [
  ["lighthouse", "en"],
  ["butterfly", "en"],
  ["The keeper counted the ships each evening, and not one of them had ever come back.", "en"],
  ["灯塔", "zh"],
  ["farol", "pt"],
];

/** Words that are spoken aloud, and who holds the device's sound. Speaks for whoever is signed in. */
export function SpeechPage() {
  const { speak, stop, pause, resume, isPlaying, isPaused, isLoading, activeText } = useTextToSpeech("word");
  // Raised with an updater function, so an onEnded callback made in an earlier render still adds
  // to the newest count.
  const [ended, setEnded] = useState(0);
  const isSignedIn = useAuthStore(({ isLoggedIn }) => isLoggedIn);
  // The order settles overlapping flags: loading wins over paused, and paused over playing, so a
  // text that is both playing and paused reads "Paused".
  const state = isLoading ? "Loading" : isPaused ? "Paused" : isPlaying ? "Speaking" : "Silent";

  return (
    <ExamplePage>
      <Text accessibilityRole="alert" weight="semibold">
        {activeText ? `${state}: ${activeText}` : state}
      </Text>
      <Text color="textSecondary">{`Spoken to the end: ${ended}`}</Text>
      {!isSignedIn && <Text color="textSecondary">Nobody is signed in: the device's own voice speaks.</Text>}
      <Examples title="Words and sentences">
        {TEXTS.map(([text, language]) => (
          <AppButton
            key={text}
            title={text}
            variant="secondary"
            onPress={() => speak(text, language, { onEnded: () => setEnded((count) => count + 1) })}
          />
        ))}
      </Examples>
      <Examples title="While it speaks" row>
        <AppButton title="Pause" variant="secondary" onPress={pause} />
        <AppButton title="Go on" variant="secondary" onPress={resume} />
        <AppButton title="Stop" variant="secondary" onPress={stop} />
      </Examples>
      <OtherHolder />
      <Examples title="The last steps">
        <Steps />
      </Examples>
    </ExamplePage>
  );
}

/** Someone else who wants the microphone, and so takes the session from whoever speaks. */
function OtherHolder() {
  const [lease, setLease] = useState<AudioLease | null>(null);
  // The cleanup runs when the lease changes and when the page goes, each time with the lease of
  // the render that set it up. Setting the state to null is therefore all it takes to give the
  // session back.
  useEffect(() => () => void releaseAudio(lease), [lease]);
  const take = async () =>
    setLease(
      await acquireAudio("capture", {
        actor: "gallery",
        onPreempt: () => setLease(null),
        // Nothing records under this lease, so there is nothing to wind down and the promise
        // resolves at once.
        quiesce: async () => {},
      }),
    );
  return (
    <Examples title="Someone else">
      {lease ? (
        <AppButton title="Give the session back" onPress={() => setLease(null)} />
      ) : (
        <AppButton title="Take the session" onPress={take} />
      )}
    </Examples>
  );
}

const SHOWN = ["audio.session", "tts"];

function Steps() {
  // The getter must return the same array until an entry is added, or React would see a change at
  // each check and render without end.
  const entries = useSyncExternalStore(subscribeAppDiagnostics, getRecentDiagnosticEntries);
  // Filtering comes before cutting, so the twelve are counted among matching entries and not among
  // all of them.
  const steps = entries.filter(({ category }) => SHOWN.includes(category)).slice(0, 12);
  return steps.map(({ seq, event, data }) => {
    const { actor, transport, localHit, totalMs } = (data ?? {}) as Record<string, string | undefined>;
    // Absent details are dropped on joining: an actor "gallery" and a totalMs of 120 alone give
    // the event, "gallery" and "120 ms".
    const details = [actor, transport, localHit && "from the device", totalMs && `${totalMs} ms`];
    return (
      <Text key={seq} size="sm" color="textSecondary">
        {[event, ...details].filter(Boolean).join(", ")}
      </Text>
    );
  });
}
