import { useEffect, useRef, useState } from "react";
import { type AudioLease, acquireAudio, releaseAudio } from "@/audio/session";
import { socketAddress } from "@/data/socketAddress";
import { createVoiceSession } from "@/features/tutors/api";
import { avatarFeedHub } from "@/features/tutors/tutorFace/avatarFeedHub";
import { errorText } from "@/services/errorText";
import { useVoiceSession } from "@/voice/session/useVoiceSession";

/** A tutor who is called greets; nobody answers. */
export function useTutorGreeting(personaKey: string) {
  const [news, setNews] = useState("Quiet");
  const [wsUrl, setWsUrl] = useState("");
  const lease = useRef<AudioLease | null>(null);
  const tellFailure = (error: unknown) => setNews(`Failed: ${errorText(error)}`);
  const voice = useVoiceSession({
    mode: "realtime",
    personaKey,
    wsUrl,
    clientReadyData: { uplinkAudioCodecs: ["pcm"] },
    onReady: () => hear().catch(tellFailure),
    onConnectionFailed: tellFailure,
    onPlaybackError: tellFailure,
    onAvatarFeed: (commands) => avatarFeedHub.publish(commands),
  });

  useEffect(() => {
    if (wsUrl) voice.connect();
  }, [wsUrl]);
  useEffect(() => {
    avatarFeedHub.setEnabled(true);
    return () => {
      avatarFeedHub.setEnabled(false);
      void releaseAudio(lease.current);
    };
  }, []);

  async function hear() {
    const quiesce = async () => voice.disconnect();
    lease.current ??= await acquireAudio("call-duplex", { actor: "gallery", onPreempt: hangUp, quiesce });
    if (lease.current) await voice.activateAudioLease(lease.current);
    setNews("Connected");
  }

  async function call() {
    setNews("Calling");
    const session = { mode: "realtime", backend: "agent", personaKey, platform: "mobile" } as const;
    const { token } = await createVoiceSession(session);
    setWsUrl(socketAddress("front/voice/ws", { vt: token }));
  }

  function hangUp() {
    setWsUrl("");
    setNews("Hung up");
    voice.disconnect();
    const held = lease.current;
    lease.current = null;
    void releaseAudio(held);
  }

  return { voice, news, call: () => call().catch(tellFailure), hangUp };
}
