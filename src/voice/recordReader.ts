import { isRecord } from "@/services/isRecord";

/**
 * Voice records name a field now `session_id`, now `sessionId`, leave it out, send it blank, or a number as text.
 * These readers find it under both names and never fail.
 */
export type KeyForm = "camel" | "snake";

type Kind = "str" | "str?" | "num" | "num?" | "bool" | "raw";

interface KindResults {
  str: string;
  "str?": string | undefined;
  num: number;
  "num?": number | undefined;
  bool: boolean;
  raw: unknown;
}

export function toSnakeCase(key: string): string {
  if (key.includes("_")) return key;
  return key.replace(/[A-Z]/g, "_$&").toLowerCase().replace(/^_/, "");
}

export const toCamelCase = (key: string): string =>
  key.replace(/_([a-z0-9])/g, (_match, character: string) => character.toUpperCase());

export const dualKeyPair = (key: string): Record<KeyForm, string> =>
  key.includes("_") ? { snake: key, camel: toCamelCase(key) } : { snake: toSnakeCase(key), camel: key };

export const coerceString = (value: unknown): string => String(value ?? "");

function finiteNumber(value: unknown): number | undefined {
  const isNumeric = typeof value === "number" || (typeof value === "string" && value.trim() !== "");
  return isNumeric && Number.isFinite(Number(value)) ? Number(value) : undefined;
}

export const coerceNumber = (value: unknown, fallback = 0): number => finiteNumber(value) ?? fallback;

/** A list as one text, its parts separated by commas. */
export const coerceStringOrJoin = (value: unknown): string =>
  Array.isArray(value)
    ? value
        .map((item) => coerceString(item).trim())
        .filter(Boolean)
        .join(", ")
    : coerceString(value);

const isPresent = (value: unknown) => (typeof value === "string" ? value.trim() !== "" : value != null);

function pickKeys(record: unknown, keys: Record<KeyForm, string>, prefer: KeyForm): unknown {
  if (typeof record !== "object" || record === null) return undefined;
  const fields = record as Record<string, unknown>;
  const first = fields[keys[prefer]];
  const second = fields[keys[prefer === "camel" ? "snake" : "camel"]];
  if (isPresent(first)) return first;
  return isPresent(second) ? second : (first ?? second);
}

/** The value under either name: the preferred one, unless it is missing or blank there. */
export const pick = (record: unknown, key: string, prefer: KeyForm = "camel"): unknown =>
  pickKeys(record, dualKeyPair(key), prefer);

export const pickString = (record: unknown, key: string, prefer?: KeyForm): string =>
  coerceString(pick(record, key, prefer));

export const pickNumber = (record: unknown, key: string, prefer?: KeyForm, fallback = 0): number =>
  coerceNumber(pick(record, key, prefer), fallback);

export const pickOptionalNumber = (record: unknown, key: string, prefer?: KeyForm): number | undefined =>
  finiteNumber(pick(record, key, prefer));

export const pickBool = (record: unknown, key: string, prefer?: KeyForm): boolean =>
  Boolean(pick(record, key, prefer));

export function pickObject(record: unknown, key: string, prefer?: KeyForm): Record<string, unknown> | null {
  const value = pick(record, key, prefer);
  return isRecord(value) ? value : null;
}

export function pickArray(record: unknown, key: string, prefer?: KeyForm): unknown[] {
  const value = pick(record, key, prefer);
  return Array.isArray(value) ? value : [];
}

/** The first of the fields that says something. */
export function pickStringAny(record: unknown, keys: string[], prefer?: KeyForm): string {
  for (const key of keys) {
    const text = pickString(record, key, prefer);
    if (text) return text;
  }
  return "";
}

type Fields = Record<string, unknown>;

/** For a field whose two names do not follow from each other. */
export const dualReadString = (record: Fields, snake: string, camel: string, prefer: KeyForm = "camel") =>
  coerceString(pickKeys(record, { snake, camel }, prefer));

export const dualReadNumber = (
  record: Fields,
  snake: string,
  camel: string,
  prefer: KeyForm = "camel",
  fallback = 0,
): number => coerceNumber(pickKeys(record, { snake, camel }, prefer), fallback);

export const dualReadOptionalNumber = (
  record: Fields,
  snake: string,
  camel: string,
  prefer: KeyForm = "camel",
): number | undefined => finiteNumber(pickKeys(record, { snake, camel }, prefer));

export { dualReadNumber as readNumber, dualReadString as readString };

const READERS: { [K in Kind]: (value: unknown) => KindResults[K] } = {
  str: coerceString,
  "str?": (value) => coerceString(value) || undefined,
  num: (value) => coerceNumber(value),
  "num?": finiteNumber,
  bool: Boolean,
  raw: (value) => value,
};

/** A record with just these fields, each as the kind that is asked for. */
export function project<const Shape extends Record<string, Kind>>(
  record: unknown,
  shape: Shape,
  { prefer = "camel" }: { prefer?: KeyForm } = {},
): { [Field in keyof Shape]: KindResults[Shape[Field]] } {
  const fields = Object.entries(shape).map(([field, kind]) => [
    field,
    READERS[kind](pick(record, field, prefer)),
  ]);
  return Object.fromEntries(fields);
}
