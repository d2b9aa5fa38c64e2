/*
 * Listens on a WebSocket for voice events and puts the plan cards found in them into the learning
 * plan store. The hook gives the stream a way to get a ticket and a way to open a socket, and
 * readLivePlanCard picks out the messages that matter. What the stream returns is the effect's
 * cleanup, so a change of token, learning space or tutor ends one stream and starts another.
 */
import { useEffect } from "react";
import { useAuthStore } from "@/data/authStore";
import { socketAddress } from "@/data/socketAddress";
import { readLivePlanCard } from "@/features/talk/conversation/livePlanCard";
import { createVoiceEventTicket } from "@/features/tutors/api";
import { useLearningPlanStore } from "@/features/tutors/planStore";
import {
  type EventConnection,
  type EventConnectionHandlers,
  startVoiceEventStream,
} from "@/voice/voiceEventStream";

function openConnection(ticket: string, handlers: EventConnectionHandlers): EventConnection {
  const socket = new WebSocket(socketAddress("front/voice/events/ws", { ticket }));
  socket.onopen = handlers.onOpen;
  socket.onmessage = ({ data }) => handlers.onMessage(data);
  socket.onerror = handlers.onError;
  socket.onclose = handlers.onClose;
  return {
    close: () => socket.close(),
    isOpenOrConnecting: () => [WebSocket.CONNECTING, WebSocket.OPEN].includes(socket.readyState as 0 | 1),
  };
}

/** Keeps the plan up to date while a chat is open, also when it changes outside the chat. */
export function useVoiceEventStream({
  learningSpaceId,
  personaKey,
}: {
  learningSpaceId: number;
  personaKey: string;
}): void {
  const token = useAuthStore((state) => state.token);
  const tutor = personaKey.trim();

  useEffect(() => {
    // The negated comparison also turns NaN away, which a test for zero or less would let through.
    if (!token || !(learningSpaceId > 0) || !tutor) return;
    return startVoiceEventStream({
      issueTicket: async (signal) => (await createVoiceEventTicket(tutor, signal)).ticket,
      openConnection,
      onMessage(message) {
        const card = readLivePlanCard(message, { learningSpaceId, personaKey: tutor });
        if (card) useLearningPlanStore.getState().applyLiveCard(card, { autoOpen: false });
      },
    });
  }, [token, learningSpaceId, tutor]);
}
