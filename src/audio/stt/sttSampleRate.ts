/** What speech recognition expects. */
export const STT_PROVIDER_SAMPLE_RATE = 16_000;
/** What some devices record in, whatever they are asked for. */
export const STT_DEFAULT_IOS_SAMPLE_RATE = 48_000;
export const STT_SUPPORTED_INPUT_SAMPLE_RATES: readonly number[] = [
  STT_PROVIDER_SAMPLE_RATE,
  STT_DEFAULT_IOS_SAMPLE_RATE,
];

/** A rate that recognition takes: the given one, else the fallback, else its own. */
export function normalizeSttInputSampleRate(rate: unknown, fallback = STT_PROVIDER_SAMPLE_RATE): number {
  const candidates = [Number(rate), fallback];
  return candidates.find((one) => STT_SUPPORTED_INPUT_SAMPLE_RATES.includes(one)) ?? STT_PROVIDER_SAMPLE_RATE;
}
