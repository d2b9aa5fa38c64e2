/** Whom a voice token serves: who talks, in which learning space, with which tutor. None while one is unknown. */
export function buildVoiceTokenScope(
  owner: string,
  learningSpaceId: number,
  personaKey: string,
): string | undefined {
  const [ownerId, tutor] = [owner.trim(), personaKey.trim()];
  const isKnown = ownerId && tutor && Number.isSafeInteger(learningSpaceId) && learningSpaceId > 0;
  return isKnown ? JSON.stringify([ownerId, learningSpaceId, tutor]) : undefined;
}
