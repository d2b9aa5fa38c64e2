import { isRecord } from "@/services/isRecord";

/**
 * Readers of what the server answers. Each answer is read once, where its request is, so that no screen and no cache
 * meets anything else than its type says: what is broken in it is left out, and an answer that is none fails.
 */
export type Read<T> = (value: unknown) => T;

export class UnreadableAnswerError extends Error {
  constructor(expected: string, value: unknown) {
    super(`The answer is not ${expected}: ${String(JSON.stringify(value)).slice(0, 80)}`);
    this.name = "UnreadableAnswerError";
  }
}

/** A text, or a number as text; without either, an empty one. */
export const text: Read<string> = (value) =>
  typeof value === "string" ? value : Number.isFinite(value) ? String(value) : "";

/** The same, but absent when it is empty. */
export const textIfAny: Read<string | undefined> = (value) => text(value) || undefined;

/** A number, also one sent as text; without one, 0. */
export const number: Read<number> = (value) => {
  const isNumeric = typeof value === "number" || (typeof value === "string" && value.trim() !== "");
  return isNumeric && Number.isFinite(Number(value)) ? Number(value) : 0;
};

/** As sent, for what servers write either way, such as an id or a time. */
export const textOrNumber: Read<string | number> = (value) =>
  typeof value === "number" ? value : text(value);

export const flag: Read<boolean> = (value) => value === true;

/** Without this the whole record says nothing: a list leaves such a record out. */
export function required<T extends string | number>(read: Read<T>): Read<T> {
  return (value) => {
    const result = read(value);
    if (result === "" || (result === 0 && value !== 0 && value !== "0")) {
      throw new UnreadableAnswerError("there", value);
    }
    return result;
  };
}

/** One of the values that the app knows. */
export function oneOf<const T extends string | number>(...known: T[]): Read<T> {
  return (value) => {
    if (!known.includes(value as T)) throw new UnreadableAnswerError(`one of ${known.join(", ")}`, value);
    return value as T;
  };
}

/** What is absent, null or broken is undefined. */
export const optional = <T>(read: Read<T>) => orElse<T | undefined>(read, undefined);

/** What is absent, null or broken is the fallback. */
export function orElse<T>(read: Read<T>, fallback: T): Read<T> {
  return (value) => {
    if (value === undefined || value === null) return fallback;
    try {
      return read(value);
    } catch {
      return fallback;
    }
  };
}

/** What cannot be read is left out; without a list it is empty. */
export function listOf<T>(read: Read<T>): Read<T[]> {
  return (value) =>
    (Array.isArray(value) ? value : []).flatMap((item) => {
      try {
        return [read(item)];
      } catch {
        return [];
      }
    });
}

/** Where the place in a list says what a record is about, none is left out: a broken one is there as an empty one. */
export const listByPlace =
  <T>(read: Read<T>): Read<T[]> =>
  (value) =>
    (Array.isArray(value) ? value : []).map((item) => read(isRecord(item) ? item : {}));

/** A record of whatever fields, for readers that look at them by themselves. */
export const anyRecord: Read<Record<string, unknown>> = (value) => {
  if (!isRecord(value)) throw new UnreadableAnswerError("a record", value);
  return value;
};

type Shape = Record<string, Read<unknown>>;
type MayLack<R> = undefined extends ReturnType<R extends Read<unknown> ? R : never> ? true : false;
type RecordOf<S extends Shape> = {
  [K in keyof S as MayLack<S[K]> extends true ? never : K]: ReturnType<S[K]>;
} & { [K in keyof S as MayLack<S[K]> extends true ? K : never]?: ReturnType<S[K]> };

/** A record with just these fields. */
export const record = <S extends Shape>(shape: S) => recordBy(shape, (value, name) => value[name]);

/** For servers that name a field now `xpTotal`, now `xp_total`. */
export const recordInEitherCase = <S extends Shape>(shape: S) =>
  recordBy(shape, (value, name) => value[name] ?? value[snakeCase(name)]);

/** The same, but where both names are there, `xp_total` counts. */
export const recordInSnakeCase = <S extends Shape>(shape: S) =>
  recordBy(shape, (value, name) => value[snakeCase(name)] ?? value[name]);

const snakeCase = (name: string) => name.replace(/[A-Z]/g, (letter) => `_${letter.toLowerCase()}`);

function recordBy<S extends Shape>(
  shape: S,
  find: (value: Record<string, unknown>, name: string) => unknown,
): Read<RecordOf<S>> {
  const fields = Object.entries(shape);
  return (value) => {
    const answer = anyRecord(value);
    return Object.fromEntries(fields.map(([name, read]) => [name, read(find(answer, name))])) as RecordOf<S>;
  };
}
