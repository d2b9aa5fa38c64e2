import { useQuery } from "@tanstack/react-query";
import { flag, listOf, record, required, text } from "./answer";
import { directClient } from "./http";

export type FeatureFlag = ReturnType<typeof readFeatureFlag>;
const readFeatureFlag = record({
  key: required(text),
  /** Only an outright "no" takes a feature away. */
  enabled: (value) => value !== false,
  beta: flag,
});
const readFlags = record({ mobile: listOf(readFeatureFlag) });

type FeatureFlagMap = Record<string, Pick<FeatureFlag, "enabled" | "beta">>;

export const FEATURE_FLAGS_KEY = ["featureFlags", "mobile"] as const;

export async function getFeatureFlags(): Promise<FeatureFlag[]> {
  const { data } = await directClient.get("/public/config/v1/feature-flags");
  return readFlags(data).mobile;
}

export const useFeatureFlagsQuery = () =>
  useQuery({ queryKey: FEATURE_FLAGS_KEY, queryFn: getFeatureFlags, staleTime: 300_000, retry: false });

export function toLabFeatureFlagMap(flags: FeatureFlag[] | undefined): FeatureFlagMap | undefined {
  return flags && Object.fromEntries(flags.map(({ key, enabled, beta }) => [key, { enabled, beta }]));
}

/** Flags can only take a feature away: one the list does not name, or no list at all, leaves it on. */
export const isFeatureEnabled = (flags: FeatureFlagMap | undefined, key: string): boolean =>
  flags?.[key]?.enabled !== false;
