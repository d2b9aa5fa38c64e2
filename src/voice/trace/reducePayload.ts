import { isRecord } from "@/services/isRecord";

const MOST_ITEMS = 40;

const lengthOf = (text: string) => `<str len=${text.length}>`;

const DEEPEST_LOGGED = 5;
const LONGEST_NAME = 64;
/** Under these keys stands a name, never what somebody said. */
const NAMING_KEY =
  /^t$|(id|type|code|status|reason|state|phase|kind|label|event|lang|locale|mode|role|source|action)$/i;

/** How a payload is built, for the log that a learner may send: no text of a conversation is left in it. */
export function structureOf(value: unknown, key = "", depth = 0): unknown {
  if (value === undefined || value === null || typeof value === "number" || typeof value === "boolean") {
    return value;
  }
  if (typeof value === "string") {
    return NAMING_KEY.test(key) && value.length <= LONGEST_NAME ? value : lengthOf(value);
  }
  if (typeof value !== "object") return `<${typeof value}>`;
  if (depth >= DEEPEST_LOGGED) return "<max-depth>";
  if (Array.isArray(value)) {
    return value.slice(0, MOST_ITEMS).map((item) => structureOf(item, key, depth + 1));
  }
  const fields = Object.entries(value).slice(0, MOST_ITEMS);
  return Object.fromEntries(fields.map(([name, field]) => [name, structureOf(field, name, depth + 1)]));
}

const DEEPEST_TRACED = 4;
const LONGEST_TEXT = 200;

/** A payload that a developer can read and the memory can bear. */
export function shortened(value: unknown, depth = 0): unknown {
  if (typeof value === "string") return value.length > LONGEST_TEXT ? lengthOf(value) : value;
  if (!Array.isArray(value) && !isRecord(value)) return value;
  if (depth >= DEEPEST_TRACED) return "<obj>";
  if (Array.isArray(value)) {
    return value.length > MOST_ITEMS
      ? `<array len=${value.length}>`
      : value.map((item) => shortened(item, depth + 1));
  }
  return Object.fromEntries(
    Object.entries(value).map(([name, field]) => [name, shortened(field, depth + 1)]),
  );
}
