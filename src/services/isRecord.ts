/** An object with fields, as a JSON text may hold one: no list, and not null. */
export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === "object" && value !== null && !Array.isArray(value);

/** Its fields can be looked at, whatever it is: what is no record has none. */
export const asRecord = (value: unknown): Record<string, unknown> => (isRecord(value) ? value : {});
