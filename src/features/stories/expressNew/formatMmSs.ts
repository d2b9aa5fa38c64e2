import { formatClock } from "@/i18n/dates";

/** Whole seconds: "1:30". */
export const formatMmSs = (ms: number): string => formatClock(Math.floor(ms / 1000));
