import { useEffect, useRef, useState } from "react";
import { type AudioLease, acquireAudio, releaseAudio } from "@/audio/session";
import { useMicrophonePermission } from "@/audio/useMicrophonePermission";
import { useVoiceRecorder } from "@/audio/useVoiceRecorder";
import { socketAddress } from "@/data/socketAddress";
import { createVoiceSession } from "@/features/tutors/api";
import { errorText } from "@/services/errorText";
import type { TurnRound } from "@/voice/rounds";
import { useVoiceSession } from "@/voice/session/useVoiceSession";
import { createCallMicrophone } from "./callMicrophone";

/** A call without its screen: the microphone is open, and the tutor answers. */
export function useTestCall(personaKey: string) {
  const [news, setNews] = useState("Quiet");
  const [rounds, setRounds] = useState<TurnRound[]>([]);
  const [wsUrl, setWsUrl] = useState("");
  const lease = useRef<AudioLease | null>(null);
  const { ensureGranted } = useMicrophonePermission();
  const tellFailure = (error: unknown) => setNews(`Failed: ${errorText(error)}`);

  const keep = (round: TurnRound) =>
    setRounds((list) => [...list.filter(({ turnId }) => turnId !== round.turnId), round]);
  const voice = useVoiceSession({
    mode: "realtime",
    personaKey,
    wsUrl,
    clientReadyData: { uplinkAudioCodecs: ["pcm"] },
    onReady: () => listen().catch(tellFailure),
    onCommitRound: keep,
    onFinalizeRound: keep,
    onConnectionFailed: tellFailure,
    onError: ({ message }) => tellFailure(message),
    onPlaybackError: tellFailure,
    onConversationEnded: (reason) => hangUp(`Ended: ${reason}`),
  });
  const [microphone] = useState(() =>
    createCallMicrophone({
      send: voice.sendMicAudio,
      getBufferedAmount: voice.getMicBufferedAmount,
      onFailure: tellFailure,
    }),
  );
  const recorder = useVoiceRecorder({ onPcmChunk: microphone.hear, onCaptureFailed: tellFailure });

  useEffect(() => {
    if (wsUrl) voice.connect();
  }, [wsUrl]);
  useEffect(() => {
    if (!voice.ready) microphone.pause();
  }, [voice.ready]);
  useEffect(() => () => void releaseAudio(lease.current), []);

  async function listen() {
    lease.current ??= await acquireAudio("call-duplex", {
      actor: "gallery",
      onPreempt: (reason) => hangUp(`Lost the sound: ${reason}`),
      quiesce: recorder.stop,
    });
    if (!lease.current) throw new Error("somebody else has the sound");
    await voice.activateAudioLease(lease.current);
    await microphone.connect();
    if (!recorder.isRecording) await recorder.start(lease.current, { mode: "realtime" });
    setNews("Connected");
  }

  async function call() {
    setRounds([]);
    setNews("Calling");
    if (!(await ensureGranted())) return setNews("The microphone is blocked");
    const session = { mode: "realtime", backend: "agent", personaKey, platform: "mobile" } as const;
    const { token } = await createVoiceSession(session);
    setWsUrl(socketAddress("front/voice/ws", { vt: token }));
  }

  function hangUp(reason = "Hung up") {
    setWsUrl("");
    setNews(reason);
    voice.disconnect();
    void microphone.disconnect();
    const held = lease.current;
    lease.current = null;
    void releaseAudio(held);
  }

  return { voice, news, rounds, call: () => call().catch(tellFailure), hangUp };
}
