/*
 * Picks a plan card out of the text of a live message and passes it on only after checks that run
 * from the outside in: JSON, envelope, kind of news, shape of the card, then learning space and
 * tutor.
 */
import type { PlanCardPayload } from "@/features/tutors/planTypes";
import { isRecord } from "@/services/isRecord";
import { isServerMessage, type RtviEnvelope, SRV_MSG } from "@/voice/protocol";

const isPositive = (value: unknown) => typeof value === "number" && value > 0;

/**
 * Of `data` only the type record is checked, not what is in it.
 */
export function isPlanCardPayload(value: unknown): value is PlanCardPayload {
  return (
    isRecord(value) &&
    value.card === "plan" &&
    isPositive(value.learningSpaceId) &&
    typeof value.personaKey === "string" &&
    value.personaKey.trim() !== "" &&
    isRecord(value.data)
  );
}

const PLAN_NEWS: unknown[] = [SRV_MSG.PlanCreated, SRV_MSG.PlanUpdated];

/** The plan in a message of the event stream, if it is this tutor's in this learning space. */
export function readLivePlanCard(
  message: string,
  { learningSpaceId, personaKey }: Pick<PlanCardPayload, "learningSpaceId" | "personaKey">,
): PlanCardPayload | undefined {
  let envelope: RtviEnvelope;
  try {
    envelope = JSON.parse(message);
  } catch {
    return undefined;
  }
  // `null` is valid JSON, so the record check has to come before anything reads a field.
  if (!isRecord(envelope) || !isServerMessage(envelope) || !PLAN_NEWS.includes(envelope.data?.t))
    return undefined;
  const card = envelope.data?.d;
  const isOurs =
    isPlanCardPayload(card) && card.learningSpaceId === learningSpaceId && card.personaKey === personaKey;
  return isOurs ? card : undefined;
}
