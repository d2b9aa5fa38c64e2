/** The tutors who introduce themselves. */
export const SHOWCASE_TUTORS = [
  {
    id: "savage",
    name: "Savage",
    voiceKey: "landing_tutor_demo_voice_us_m",
    tagKey: "persona_savage_tagline",
    soon: false,
  },
  {
    id: "quirky",
    name: "Quirky",
    voiceKey: "landing_tutor_demo_voice_us_f",
    tagKey: "persona_quirky_tagline",
    soon: false,
  },
  {
    id: "jasmine",
    name: "Jasmine",
    voiceKey: "landing_tutor_demo_voice_us_f",
    tagKey: "persona_jasmine_tagline",
    soon: false,
  },
  {
    id: "kai",
    name: "Kai",
    voiceKey: "landing_tutor_demo_voice_uk_m",
    tagKey: "persona_kai_tagline",
    soon: false,
  },
  {
    id: "aarav",
    name: "Aarav",
    voiceKey: "landing_tutor_demo_voice_in_m",
    tagKey: "persona_aarav_tagline",
    /** Can be heard, and not yet be chosen. */
    soon: true,
  },
] as const;

type ShowcaseTutor = (typeof SHOWCASE_TUTORS)[number];
export type ShowcaseTutorId = ShowcaseTutor["id"];

/** What every tutor says. */
export const SHARED_LINES = ["greet", "wow", "comfort", "correct", "twister"] as const;
/** "sig" is the tutor's own. */
export const SHOWCASE_LINES = [...SHARED_LINES, "sig"] as const;
export type ShowcaseLine = (typeof SHOWCASE_LINES)[number];

/** Of pictures and films. */
type Resolution = 720 | 1080;

export const isShowcaseTutorId = (value: unknown): value is ShowcaseTutorId =>
  SHOWCASE_TUTORS.some(({ id }) => id === value);

export const showcaseTutor = (id: string): ShowcaseTutor =>
  SHOWCASE_TUTORS.find((tutor) => tutor.id === id) ?? SHOWCASE_TUTORS[0];

const under = (base: string, path: string) => `${base.replace(/\/$/, "")}/${path}`;

export const showcasePosterUrl = (base: string, id: ShowcaseTutorId, resolution: Resolution) =>
  under(base, `tutors/${id}/poster-${resolution}.jpg`);

export const showcaseThumbUrl = (base: string, id: ShowcaseTutorId) => under(base, `tutors/${id}/thumb.jpg`);

export const showcaseClipUrl = (
  base: string,
  id: ShowcaseTutorId,
  line: ShowcaseLine,
  resolution: Resolution,
) => under(base, `clips/${id}/${line}-${resolution}.mp4`);

const lineName = <Tutor extends ShowcaseTutorId, Line extends ShowcaseLine>(tutor: Tutor, line: Line) =>
  (line === "sig" ? `sig_${tutor}` : line) as `sig_${Tutor}` | Exclude<Line, "sig">;

export const lineLabelKey = (tutor: ShowcaseTutorId, line: ShowcaseLine) =>
  `landing_tutor_demo_label_${lineName(tutor, line)}` as const;

/** The line in the language of the interface; in English, word for word what is said. */
export const lineTranslationKey = (tutor: ShowcaseTutorId, line: ShowcaseLine) =>
  `landing_tutor_demo_line_${lineName(tutor, line)}` as const;

/** Where a poster stands in the box of the stage: its part of the width, and its top as a part of the height. */
export const SHOWCASE_POSTER_FIT: Record<ShowcaseTutorId, { scale: number; offsetY: number }> = {
  savage: { scale: 0.745, offsetY: 0.132 },
  quirky: { scale: 0.74, offsetY: 0.12 },
  jasmine: { scale: 0.89, offsetY: 0.076 },
  kai: { scale: 0.745, offsetY: 0.156 },
  aarav: { scale: 0.91, offsetY: 0.008 },
};

/** How much lower than they are drawn these tutors stand, as a part of the height: their posters show no more above. */
export const SHOWCASE_FIGURE_DROP: Partial<Record<string, number>> = {
  savage: 0.11,
  quirky: 0.1,
  kai: 0.055,
};

/** The round window that posters are seen through on a dark stage. */
const SHOWCASE_POSTER_CIRCLE = { centerY: 0.42, diameter: 0.74 };

export function showcasePosterRect(tutor: ShowcaseTutorId, width: number, height: number) {
  const { scale, offsetY } = SHOWCASE_POSTER_FIT[tutor];
  const size = { width: width * scale, height: height * scale };
  return { left: (width - size.width) / 2, top: height * offsetY, ...size };
}

export function showcasePosterCircle(width: number, height: number) {
  const size = width * SHOWCASE_POSTER_CIRCLE.diameter;
  return { left: (width - size) / 2, top: height * SHOWCASE_POSTER_CIRCLE.centerY - size / 2, size };
}
