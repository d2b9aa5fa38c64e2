/*
 * Carries one spoken sentence from the microphone to a speech recogniser and hands back the text
 * with a line of news. Speaking asks for permission, takes the audio lease, starts the recorder
 * and then connects the socket; finishing stops the recorder, releases the lease and asks for the
 * final text. Between the two, each recorded chunk goes straight to the socket, whose callbacks
 * fill in the text.
 */
import { useEffect, useRef, useState } from "react";
import { useMicrophonePermission } from "@/audio/recorder/useMicrophonePermission";
import { useVoiceRecorder } from "@/audio/recorder/useVoiceRecorder";
import { type AudioLease, acquireAudio, releaseAudio } from "@/audio/session";
import { useSttSocket } from "@/audio/stt/useSttSocket";
import { directClient } from "@/data/http";

/** One sentence at a time goes from the microphone to the recogniser and comes back as a text. */
export function useSpokenTurn() {
  const [news, setNews] = useState("Quiet");
  const [text, setText] = useState("");
  const [sent, setSent] = useState("Nothing sent");
  // Refs and not state, because the callbacks and the cleanup need the newest value and no render
  // depends on it.
  const lease = useRef<AudioLease | null>(null);
  const chunks = useRef(0);
  const token = useRef("");
  const { ensureGranted } = useMicrophonePermission();
  const socket = useSttSocket();
  const { start, stop, ...recorder } = useVoiceRecorder({
    enableWaveform: true,
    onPcmChunk(pcm) {
      chunks.current += 1;
      socket.sendPcm(pcm);
    },
    onCaptureFailed: setNews,
  });

  // Relies on the socket keeping its identity between renders; a new object each time would
  // disconnect the running one.
  useEffect(() => {
    socket.updateCallbacks({
      onPartial: setText,
      onFinal(final) {
        setText(final);
        setNews("Understood");
      },
      onError: (message, code) => setNews(`Failed: ${code ?? message}`),
    });
    return () => {
      socket.disconnect();
      void releaseAudio(lease.current);
    };
  }, [socket]);

  async function speak() {
    setText("");
    chunks.current = 0;
    // Asked before the lease is taken, so a refusal does not interrupt whoever has the sound.
    if (!(await ensureGranted())) return setNews("The microphone is blocked");
    lease.current = await acquireAudio("capture", {
      actor: "gallery",
      onPreempt: (reason) => setNews(`Lost the microphone: ${reason}`),
      quiesce: stop,
    });
    if (!lease.current) return setNews("Somebody else has the sound");
    setNews("Listening");
    // Recording starts before the socket connects, so the first chunks can reach `sendPcm` ahead
    // of the connection.
    await start(lease.current, { mode: "gallery" });
    // A new session is requested only when the socket cannot go on with the token it has.
    if (!socket.canReuse(token.current)) {
      const { data } = await directClient.post<{ token: string }>("/front/voice/session", {
        mode: "practice",
      });
      token.current = data.token;
    }
    await socket.connect(token.current);
  }

  async function finish() {
    setNews("Waiting for the text");
    // Awaited first, so that chunks delivered while stopping are counted and sent before the
    // recogniser is told to finish.
    await stop();
    setSent(`${chunks.current} chunks sent as ${socket.getCodec()}`);
    await releaseAudio(lease.current);
    await socket.finalize();
  }

  const tellFailure = (error: unknown) => setNews(`Failed: ${(error as Error).message}`);
  return {
    ...recorder,
    news,
    text,
    sent,
    // Failures become news here, so callers need no catch of their own.
    speak: () => speak().catch(tellFailure),
    finish: () => finish().catch(tellFailure),
  };
}
