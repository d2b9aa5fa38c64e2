import type { MessageKey } from "@/i18n/messages";

/** What a text is to be like: its difficulty, its length and its tone. */
export interface ExpressPreferences {
  /** "a1" to "c2" */
  cefrLevel: string;
  lengthKey: ExpressLengthKey;
  register: ExpressRegister;
  /** The learner's own level when this one was chosen. */
  ownLevel?: string;
}

interface Descriptor<Key extends string> {
  key: Key;
  chipKey: MessageKey;
  descKey: MessageKey;
}

const LEVELS = ["a1", "a2", "b1", "b2", "c1", "c2"] as const;
type Level = (typeof LEVELS)[number];

/** From easy to hard. */
export const EXPRESS_DIFFICULTY_DESCRIPTORS: readonly Descriptor<Level>[] = LEVELS.map((key) => ({
  key,
  chipKey: `express_difficulty_${key}_chip`,
  descKey: `express_difficulty_${key}_desc`,
}));
export const EXPRESS_DIFFICULTY_KEYS: readonly string[] = LEVELS;

export const EXPRESS_REGISTER_KEYS = ["casual", "neutral", "formal"] as const;
export type ExpressRegister = (typeof EXPRESS_REGISTER_KEYS)[number];
export const DEFAULT_EXPRESS_REGISTER: ExpressRegister = "neutral";

export const EXPRESS_REGISTER_DESCRIPTORS: readonly Descriptor<ExpressRegister>[] = EXPRESS_REGISTER_KEYS.map(
  (key) => ({ key, chipKey: `express_register_${key}_chip`, descKey: `express_register_${key}_desc` }),
);

/** So many sentences; 0 leaves it to the server. */
const LENGTHS = { auto: 0, short: 4, medium: 7, long: 10 };
export type ExpressLengthKey = keyof typeof LENGTHS;
export const EXPRESS_LENGTH_KEYS = Object.keys(LENGTHS) as ExpressLengthKey[];

const isLengthKey = (value: unknown): value is ExpressLengthKey =>
  EXPRESS_LENGTH_KEYS.includes(value as ExpressLengthKey);

export const lengthValueOf = (key: string): number => (isLengthKey(key) ? LENGTHS[key] : 0);

/** How freely something may be put in other words. */
export type ExpressRewriteMode = "minor" | "major";

const lower = (value?: string | null) => value?.toLowerCase() ?? "";

export const findExpressDifficulty = (key?: string | null) =>
  EXPRESS_DIFFICULTY_DESCRIPTORS.find((one) => one.key === lower(key));

/** -1 when `a` is the easier one; 0 also where either is no level. */
export function compareDifficulty(a: string, b: string): -1 | 0 | 1 {
  const [one, other] = [a, b].map((level) => EXPRESS_DIFFICULTY_KEYS.indexOf(lower(level)));
  if (one === undefined || other === undefined || one < 0 || other < 0 || one === other) return 0;
  return one < other ? -1 : 1;
}

export const findExpressRegister = (key?: string | null) =>
  EXPRESS_REGISTER_DESCRIPTORS.find((one) => one.key === lower(key));

export const isExpressRegisterKey = (value: unknown): boolean =>
  typeof value === "string" && findExpressRegister(value) !== undefined;

export const resolveInitialCefrLevel = (value?: string | null): string =>
  findExpressDifficulty(value)?.key ?? "b1";

/** What was stored, as far as it can be used: a broken level or length makes all of it worthless. */
export function readPreferences(text: string): ExpressPreferences | undefined {
  const { cefrLevel, lengthKey, register, ownLevel } = JSON.parse(text) as Record<string, unknown>;
  const level = findExpressDifficulty(typeof cefrLevel === "string" ? cefrLevel : "")?.key;
  const length = lengthKey ?? "auto";
  if (!level || !isLengthKey(length)) return undefined;
  const tone = findExpressRegister(typeof register === "string" ? register : "")?.key;
  return {
    cefrLevel: level,
    lengthKey: length,
    register: tone ?? DEFAULT_EXPRESS_REGISTER,
    ownLevel: typeof ownLevel === "string" ? ownLevel : undefined,
  };
}

/** Only in the very form in which they are read back. */
export const areValidPreferences = ({ cefrLevel, lengthKey, register }: ExpressPreferences): boolean =>
  EXPRESS_DIFFICULTY_KEYS.includes(cefrLevel) &&
  isLengthKey(lengthKey) &&
  EXPRESS_REGISTER_KEYS.includes(register);
