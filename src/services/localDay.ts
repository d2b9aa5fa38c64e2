/** The day of a moment where the device is, as "2027-03-01". */
export function localDayKey(moment: Date | number = Date.now()): string {
  const date = new Date(moment);
  const pad = (part: number, length = 2) => String(part).padStart(length, "0");
  return [pad(date.getFullYear(), 4), pad(date.getMonth() + 1), pad(date.getDate())].join("-");
}
