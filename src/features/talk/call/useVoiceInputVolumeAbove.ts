import { useEffect, useState } from "react";
import { getVoiceInputVolumeSnapshot, subscribeVoiceInputVolume } from "@/audio/levelStore";

/** A voice swings: once heard, it counts as there until it is clearly lower than the threshold. */
const STAY = 0.6;

/** Whether the microphone hears more than the threshold. Draws anew only when that changes. */
export function useVoiceInputVolumeAbove(threshold: number): boolean {
  const [isAbove, setIsAbove] = useState(() => getVoiceInputVolumeSnapshot() > threshold);
  useEffect(() => {
    const listen = () =>
      setIsAbove((was) => getVoiceInputVolumeSnapshot() > (was ? threshold * STAY : threshold));
    listen();
    return subscribeVoiceInputVolume(listen);
  }, [threshold]);
  return isAbove;
}
