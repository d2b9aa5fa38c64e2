import type { FastifyRequest } from "fastify";

export const DAY = 24 * 60 * 60 * 1000;

/** The day of a moment where the learner is, as "2027-03-01". */
export function dayOf({ headers }: FastifyRequest, moment: number | string): string {
  const timeZone = String(headers["x-user-timezone"] || "UTC");
  const date = new Date(moment);
  try {
    return date.toLocaleDateString("sv-SE", { timeZone });
  } catch {
    return date.toLocaleDateString("sv-SE", { timeZone: "UTC" });
  }
}
