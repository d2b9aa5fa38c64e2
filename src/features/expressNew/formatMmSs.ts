/** Whole seconds: "1:30". */
export function formatMmSs(ms: number): string {
  // Rounds down, so 90999 ms counts as 90 s.
  const seconds = Math.floor(ms / 1000);
  return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, "0")}`;
}
