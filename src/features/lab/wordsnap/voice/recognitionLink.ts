import { StaleAsyncOperationError } from "@/services/asyncGeneration";
import { createSingleFlight } from "@/services/singleFlight";
import { tokenExpiryMs } from "@/voice/tokenExpiry";
import type { WordSnapVoiceServices } from "./voiceServices";

const TOKEN_REQUEST = {
  mode: "practice",
  backend: "agent",
  personaKey: "jasmine",
  platform: "mobile",
} as const;
/** The server names no end. */
const UNTOLD_LIFE_MS = 600_000;

/** One connection to the recogniser for a whole game, made anew when it is lost. */
export function createRecognitionLink({
  clock,
  openRecognition,
  createVoiceToken,
}: Pick<WordSnapVoiceServices, "clock" | "openRecognition" | "createVoiceToken">) {
  const recognition = openRecognition();
  const connecting = createSingleFlight<void>();
  let isOpen = true;
  let held: { token: string; expiresAt: number } | undefined;

  async function connect(sampleRate: number) {
    if (!held || held.expiresAt <= clock.now()) {
      const requestedAt = clock.now();
      const { token, expiresAt } = await createVoiceToken(TOKEN_REQUEST);
      held = { token, expiresAt: tokenExpiryMs(expiresAt, requestedAt, UNTOLD_LIFE_MS) };
    }
    // Nobody would close it.
    if (!isOpen) throw new StaleAsyncOperationError();
    await recognition.connect(held.token, { sampleRate });
  }

  return {
    recognition,
    async ensure(sampleRate: number): Promise<void> {
      if (!held || !recognition.canReuse(held.token, sampleRate)) {
        await connecting.run(() => connect(sampleRate));
      }
    },
    open() {
      isOpen = true;
    },
    close() {
      isOpen = false;
      recognition.disconnect();
    },
  };
}
