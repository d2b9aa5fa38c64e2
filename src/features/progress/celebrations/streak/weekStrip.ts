import type { MessageKey } from "@/i18n/messages";
import { MONDAY_FIRST } from "@/i18n/weekdays";

/** The names of the last seven local days, today's last. */
export const lastSevenWeekdayKeys = (today: Date): MessageKey[] => {
  const later = today.getDay();
  return [...MONDAY_FIRST.slice(later), ...MONDAY_FIRST.slice(0, later)];
};
