/*
 * Binds the speech socket to the platform's WebSocket, encoder, log and clock, and hands it to
 * React components. Nothing connects until `connect` is called on the result.
 */
import { useState } from "react";
import { logVoiceDebug } from "@/audio/voiceLog";
import { socketAddress } from "@/data/socketAddress";
import { systemClock } from "@/platform/clock";
import { nativePcmStreamPlayer } from "@/platform/sound/pcmAudio";
import { reportAutomaticError } from "@/services/diagnostics/automaticErrorReporting";
import { createSttSocket, type SttServices } from "./sttSocket";

export const getSttWsUrl = (token: string): string => socketAddress("front/voice/stt/ws", { vt: token });

const services: SttServices = {
  openTransport(token, { onOpen, onMessage, onError, onClose }) {
    const socket = new WebSocket(getSttWsUrl(token));
    // Makes binary messages arrive as an ArrayBuffer instead of a Blob, which would have to be
    // read asynchronously.
    socket.binaryType = "arraybuffer";
    socket.onopen = onOpen;
    socket.onmessage = ({ data }) => onMessage(data);
    socket.onerror = onError;
    socket.onclose = onClose;
    return {
      isOpen: () => socket.readyState === WebSocket.OPEN,
      // Phones do not tell.
      bufferedBytes: () => socket.bufferedAmount ?? 0,
      send: (data) => socket.send(data),
      close: () => socket.close(),
    };
  },
  encoder: nativePcmStreamPlayer,
  log: logVoiceDebug,
  report: reportAutomaticError,
  clock: systemClock,
};

export const openSttSocket = () => createSttSocket(services);

/** A connection to speech recognition, for whoever owns it to close: `disconnect` when it is no longer needed. */
export function useSttSocket() {
  // The function itself is passed, so React calls it on the first render and keeps the result.
  // Calling it here would build another socket on each render.
  const [socket] = useState(openSttSocket);
  return socket;
}
