/** The letters on a projected page, which is dark in every look. */
export const SCREEN_TEXT = {
  text: "#e2e8f0",
  textBright: "#f1f5f9",
  textStrong: "#f8fafc",
  textFaint: "#94a3b8",
  upcoming: "#a5b4fc",
  upcomingSubtle: "rgba(165,180,252,0.14)",
  dot: "rgba(148,163,184,0.4)",
  barTrack: "rgba(148,163,184,0.25)",
  pointRing: "rgba(148,163,184,0.6)",
  pointRingTablet: "rgba(165,180,252,0.75)",
  pointDoneText: "rgba(148,163,184,0.55)",
  pointCheck: "#06281c",
} as const;
