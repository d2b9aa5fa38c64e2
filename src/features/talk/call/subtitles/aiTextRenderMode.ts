/** A reply appears with the tutor's voice only while it is the newest line; every other one stands whole. */
export function getImmersiveAiTextRenderMode({
  isLiveTurn,
  isPrevious,
}: {
  isLiveTurn: boolean;
  isPrevious: boolean;
}) {
  const useAudioSync = isLiveTurn && !isPrevious;
  return { immediate: !useAudioSync, useAudioSync };
}
