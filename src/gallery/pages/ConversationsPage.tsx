/*
 * Lets one choose between a live voice call and a practice chat with the same tutor, each drawn
 * with bare buttons and lines of text. The page mounts only the chosen half, so just one of the
 * two session hooks runs at a time. Each half hands the token from the auth store to its hook and
 * draws what the hook returns. The chat also needs a learning space id, which arrives later from
 * the user settings.
 */
import { useEffect, useState } from "react";
import { useAuthStore } from "@/data/authStore";
import { getUserSettings } from "@/data/userApi";
import { useRealtimeSession } from "@/features/talk/call/session/useRealtimeSession";
import { usePracticeSession } from "@/features/talk/practiceSession/usePracticeSession";
import { ExamplePage, Examples } from "@/gallery/Examples";
import { AppButton } from "@/ui/controls/AppButton";
import { Text } from "@/ui/controls/Text";
import { TextField } from "@/ui/controls/TextField";

const TUTOR = "jasmine";

/** A tutor who listens and answers, without the screens that show it. */
export function ConversationsPage() {
  // Undefined means that the menu is shown. Nothing sets it back, so a choice holds until the page
  // unmounts.
  const [way, setWay] = useState<"call" | "chat">();
  return (
    <ExamplePage>
      {way === "call" && <Call />}
      {way === "chat" && <Chat />}
      {way === undefined && (
        <Examples title="Conversations">
          <AppButton title="A call" onPress={() => setWay("call")} />
          <AppButton title="A chat" onPress={() => setWay("chat")} />
        </Examples>
      )}
    </ExamplePage>
  );
}

function Call() {
  const token = useAuthStore((state) => state.token);
  const call = useRealtimeSession(token, TUTOR, {});
  const { inCall, callConnected, stage, errorKind, lastEndReason, callDisplayLines } = call;
  // An error comes first. Without one, a call whose stage is still empty reads "Calling", and with
  // no call the last end reason is shown, or "Quiet" if there is none. Once connected, the heading
  // shows the stage instead of this text.
  const news = errorKind ?? (inCall ? stage || "Calling" : lastEndReason || "Quiet");
  return (
    <Examples title="A call">
      <Text accessibilityRole="alert" weight="semibold">
        {callConnected ? `Connected: ${stage}` : news}
      </Text>
      {inCall ? (
        <AppButton title="Hang up" onPress={() => call.endCall()} />
      ) : (
        <AppButton title="Call" onPress={() => call.startCall()} />
      )}
      {callDisplayLines.map(({ key, role, text }) => (
        <Text key={key}>{`${role === "ai" ? "Tutor" : "You"}: ${text}`}</Text>
      ))}
    </Examples>
  );
}

/** A chat asks for the learning space, which the app otherwise knows from its start. */
function useLearningSpaceId(): number {
  // 0 stands for "not known": it holds until the settings arrive, and stays if they carry no id or
  // the request fails.
  const [id, setId] = useState(0);
  useEffect(() => {
    // The empty rejection handler keeps a failed request from becoming an unhandled rejection. The
    // effect runs on mount, so a later change of settings is not picked up.
    getUserSettings().then(
      ({ resolvedLearningSpaceId }) => setId(resolvedLearningSpaceId ?? 0),
      () => {},
    );
  }, []);
  return id;
}

function Chat() {
  const token = useAuthStore((state) => state.token);
  // The hook in the argument runs on each render, before usePracticeSession, so the order of hooks
  // stays fixed. The first render passes 0.
  const chat = usePracticeSession(token, TUTOR, { learningSpaceId: useLearningSpaceId() });
  const { rounds, stage, errorKind, isRecording, currentUserText, currentAiText, playingRoundKey } = chat;
  // Undefined while there are no rounds, which makes "Hear it again" do nothing.
  const last = rounds.at(-1);
  return (
    <Examples title="A chat">
      <Text accessibilityRole="alert" weight="semibold">
        {errorKind ?? (playingRoundKey ? "Heard again" : isRecording ? "Listening" : stage || "Quiet")}
      </Text>
      {chat.isPracticeActive ? (
        <AppButton title="Done" onPress={chat.stopPractice} />
      ) : (
        <AppButton title="Speak" onPress={chat.startPractice} />
      )}
      <TextField label="Your message" value={chat.textDraft} onChangeText={chat.setTextDraft} />
      <AppButton title="Send" onPress={() => chat.sendText()} />
      <AppButton
        title="Hear it again"
        variant="secondary"
        onPress={() => last && chat.playRoundAudio("last", undefined, last.audioUrl, last.audioFrames)}
      />
      {rounds.slice(-5).map(({ id, turnId, userText, aiText }) => (
        <Text key={turnId || id}>{`${userText || "–"} → ${aiText}`}</Text>
      ))}
      <Text>{`${currentUserText} → ${currentAiText}`}</Text>
    </Examples>
  );
}
