import { useEffect, useRef, useState } from "react";
import { API_DIRECT_BASE } from "@/data/http";
import { errorText } from "@/services/errorText";
import { useVoiceTts } from "@/voice/replay/useVoiceTts";
import { genRealtimeID, type RoundAudioFrame, type TurnRound } from "@/voice/rounds";
import { useVoiceSession } from "@/voice/session/useVoiceSession";
import { buildVoiceHeaders } from "@/voice/transports/voiceHeaders";

/** A chat without its screen: typed messages, and a tutor who answers aloud. */
export function useTestChat(personaKey: string) {
  const [news, setNews] = useState("Quiet");
  const [rounds, setRounds] = useState<TurnRound[]>([]);
  const lastReply = useRef<RoundAudioFrame[]>([]);
  const replay = useVoiceTts({
    onPlaybackStart: () => setNews("Heard again"),
    onPlaybackEnd: () => setNews("Heard to the end"),
    onPlaybackError: (error) => tellFailure(error),
  });
  const headers = useRef<Record<string, string>>({});
  const tellFailure = (error: unknown) => setNews(`Failed: ${errorText(error)}`);
  const voice = useVoiceSession({
    mode: "message",
    personaKey,
    sseBaseUrl: `${API_DIRECT_BASE}/front/voice/sse`,
    sseHeaders: () => headers.current,
    onFinalizeRound(round) {
      lastReply.current = voice.takeTurnAudio();
      setRounds((list) => [...list, round]);
    },
    onError: ({ message }) => tellFailure(message),
    onPlaybackError: tellFailure,
  });
  useEffect(voice.connect, []);

  async function say(text: string) {
    setNews("Sent");
    headers.current = await buildVoiceHeaders();
    await voice.sendUserText(text, genRealtimeID());
    setNews("Answered");
  }

  return {
    voice,
    news,
    rounds,
    say: (text: string) => say(text).catch(tellFailure),
    hearAgain: () => replay.playFrames(lastReply.current),
  };
}
