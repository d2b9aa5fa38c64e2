import { useState } from "react";
import { ExamplePage, Examples } from "@/gallery/Examples";
import { useTestCall } from "@/gallery/useTestCall";
import { useTestChat } from "@/gallery/useTestChat";
import { AppButton } from "@/ui/controls/AppButton";
import { Text } from "@/ui/controls/Text";
import { TextField } from "@/ui/controls/TextField";
import type { TurnRound } from "@/voice/rounds";
import type { VoiceSessionState } from "@/voice/session/types";

const TUTOR = "jasmine";

/** A tutor who listens and answers, without the screens that will show it. */
export function ConversationsPage() {
  return (
    <ExamplePage>
      <Call />
      <Chat />
    </ExamplePage>
  );
}

function Call() {
  const { voice, news, rounds, call, hangUp } = useTestCall(TUTOR);
  return (
    <Examples title="A call">
      <Text accessibilityRole="alert" weight="semibold">
        {news}
      </Text>
      {voice.connectionPhase === "idle" ? (
        <AppButton title="Call" onPress={call} />
      ) : (
        <AppButton title="Hang up" onPress={() => hangUp()} />
      )}
      <AppButton
        title="Interrupt"
        variant="secondary"
        disabled={voice.state.phase !== "speaking"}
        onPress={voice.interruptTurn}
      />
      <Turn voice={voice} rounds={rounds} />
    </Examples>
  );
}

function Chat() {
  const [draft, setDraft] = useState("");
  const { voice, news, rounds, say, hearAgain } = useTestChat(TUTOR);
  return (
    <Examples title="A chat">
      <Text accessibilityRole="alert" weight="semibold">
        {news}
      </Text>
      <TextField label="Your message" value={draft} onChangeText={setDraft} />
      <AppButton title="Send" disabled={!draft.trim()} onPress={() => say(draft.trim())} />
      <AppButton
        title="Hear it again"
        variant="secondary"
        disabled={rounds.length === 0}
        onPress={hearAgain}
      />
      <Turn voice={voice} rounds={rounds} />
    </Examples>
  );
}

/** What has been said, and what is being said. */
function Turn({ voice, rounds }: { voice: VoiceSessionState; rounds: TurnRound[] }) {
  const { phase, userText } = voice.state;
  return (
    <>
      {rounds.map((round) => (
        <Text key={round.turnId}>{`${round.userText || "…"} → ${round.aiText}`}</Text>
      ))}
      <Text color="textSecondary">{`${phase}: ${voice.transcript || userText}`}</Text>
      <Text>{voice.revealText}</Text>
    </>
  );
}
