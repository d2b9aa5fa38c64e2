/** A day as people write it in their language; empty for what is no date. Days of the server are in UTC. */
export function formatDay(date: Date | string | null | undefined, locale: string, timeZone?: "UTC"): string {
  const day = new Date(date ?? "");
  if (Number.isNaN(day.getTime())) return "";
  return day.toLocaleDateString(locale, { dateStyle: "medium", timeZone });
}
