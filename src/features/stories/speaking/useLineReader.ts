import { useState } from "react";
import { useTextToSpeech } from "@/audio/tts/useTextToSpeech";

/** Reads lines aloud, one at a time: the next one takes the place of what is being said. */
export function useLineReader() {
  const { speak, isLoading } = useTextToSpeech("sentence");
  const [spokenId, setSpokenId] = useState("");
  /** For the button of one line, which waits for nobody else's. */
  return (id: string) => ({
    speakingId: isLoading && spokenId === id ? id : "",
    speak(line: string) {
      setSpokenId(id);
      void speak(line);
    },
  });
}
