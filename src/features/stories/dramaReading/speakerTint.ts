import { textHash } from "@/data/textHash";

const TINTS = [
  { background: "rgba(99,102,241,0.12)", text: "#6366f1" },
  { background: "rgba(13,148,136,0.12)", text: "#0d9488" },
  { background: "rgba(219,39,119,0.10)", text: "#db2777" },
  { background: "rgba(217,119,6,0.12)", text: "#d97706" },
  { background: "rgba(124,58,237,0.12)", text: "#7c3aed" },
  { background: "rgba(8,145,178,0.12)", text: "#0891b2" },
  { background: "rgba(71,85,105,0.12)", text: "#475569" },
  { background: "rgba(101,163,13,0.12)", text: "#65a30d" },
] as const;

/** Each speaker has a colour throughout a show, in both themes. */
export const speakerTint = (name: string) => TINTS[textHash(name) % TINTS.length] ?? TINTS[0];
