// Sounds are named as in the CMU pronouncing dictionary. A vowel ends in how it is stressed: 0 not, 1 mainly, 2 also.

/** The mouth shapes that a server names, 0 to 21, and the sounds of each. */
const SOUNDS_OF_SHAPES = [
  "",
  "AE AH",
  "AA",
  "AO",
  "EH UH",
  "ER",
  "IH IY Y",
  "UW W",
  "",
  "AW",
  "OY",
  "AY",
  "HH",
  "R",
  "L",
  "S Z",
  "SH ZH",
  "DH",
  "F V",
  "D N T TH",
  "G K NG",
  "B M P",
];

export const BASE_VISEME_IDS: Record<string, number[]> = {
  ...Object.fromEntries(
    SOUNDS_OF_SHAPES.flatMap((sounds, id) =>
      sounds.split(" ").flatMap((sound) => (sound ? [[sound, [id]]] : [])),
    ),
  ),
  EY: [4, 6],
  OW: [8, 4],
  CH: [19, 16],
  JH: [19, 16],
};

/** Finer shapes, for sounds that a server does not tell apart. */
export const EXTENDED_VISEMES = { w: 22, ae: 23, ax: 24, uh: 25, ow2: 26, y: 28, er0: 29, sh: 30, i0: 31 };

export type VisemeClass = "vowel" | "consonant" | "silence";

export const EXTENDED_VISEME_CLASSES: Record<number, VisemeClass> = {
  ...Object.fromEntries(Object.values(EXTENDED_VISEMES).map((id) => [id, "vowel"])),
  [EXTENDED_VISEMES.sh]: "consonant",
};

export const stressOf = (phone: string) => phone.match(/\d$/)?.[0] ?? "";
const withoutStress = (phone: string) => phone.replace(/\d$/, "");

export function phoneVisemes(phone: string): number[] {
  return phone === "ER0" ? [1, 13] : (BASE_VISEME_IDS[withoutStress(phone)] ?? [0]);
}

const WEAK_VOWELS: Record<string, number> = {
  AH: EXTENDED_VISEMES.ax,
  ER: EXTENDED_VISEMES.er0,
  IH: EXTENDED_VISEMES.i0,
  IY: EXTENDED_VISEMES.i0,
  UH: EXTENDED_VISEMES.uh,
  UW: 7,
};

/** The shape of a vowel that is hardly spoken. */
export const weakVowelViseme = (phone: string): number =>
  WEAK_VOWELS[withoutStress(phone)] ?? phoneVisemes(phone)[0] ?? 0;

/** Shape of the server and sound, and the shape that the sound really has. */
const REFINED: Record<string, number> = {
  "7 W": EXTENDED_VISEMES.w,
  "1 AE": EXTENDED_VISEMES.ae,
  "1 AH0": EXTENDED_VISEMES.ax,
  "1 ER": EXTENDED_VISEMES.er0,
  "4 UH": EXTENDED_VISEMES.uh,
  "4 OW": EXTENDED_VISEMES.ow2,
  "6 Y": EXTENDED_VISEMES.y,
  "6 IY0": EXTENDED_VISEMES.i0,
  "6 IH0": EXTENDED_VISEMES.i0,
  "16 SH": EXTENDED_VISEMES.sh,
  "16 ZH": EXTENDED_VISEMES.sh,
  "19 CH": 16,
  "19 JH": 16,
  "19 TH": 17,
};

export const refineViseme = (id: number, phone: string): number =>
  REFINED[`${id} ${phone}`] ?? REFINED[`${id} ${withoutStress(phone)}`] ?? id;

/**
 * How long each sound usually is, in ms, and from how many it was measured; vowels are counted apart where they are
 * stressed (S) and where not (U).
 */
const MEASURED =
  "AAS 125 66 AES 125 84 AHS 82 81 AHU 57 196 AOS 125 58 AWS 251 30 AYS 164 98 AYU 120 3 B 77 66 CH 210 8 D 69 161 " +
  "DH 62 91 EHS 101 151 EHU 97 3 ERS 155 35 ERU 132 43 EYS 148 65 F 123 63 G 78 37 HH 68 27 IHS 88 142 IHU 81 75 " +
  "IYS 119 113 IYU 137 94 JH 105 13 K 88 152 L 87 178 M 131 87 N 87 243 NG 104 56 OWS 159 66 OWU 30 1 OYS 150 2 " +
  "P 88 125 R 85 193 S 120 197 SH 137 51 T 88 338 TH 106 38 UHS 70 14 UWS 106 87 V 107 37 W 106 102 Y 89 75 " +
  "Z 129 87 ZH 88 8";
const measured = [...MEASURED.matchAll(/(\w+) (\d+) (\d+)/g)];
const tableOf = (column: 2 | 3): Record<string, number> =>
  Object.fromEntries(measured.map((row) => [row[1], Number(row[column])]));

export const PHONE_DURATION_MS = tableOf(2);
export const PHONE_SAMPLE_COUNT = tableOf(3);

const USUAL_MS = 95;
/** Fewer say little. */
const ENOUGH_SAMPLES = 5;

export function usualDuration(phone: string): number {
  const stress = stressOf(phone);
  const key = withoutStress(phone) + (stress === "" ? "" : stress === "0" ? "U" : "S");
  return (PHONE_SAMPLE_COUNT[key] ?? 0) < ENOUGH_SAMPLES ? USUAL_MS : (PHONE_DURATION_MS[key] ?? USUAL_MS);
}
