/** The stage of a tutor in the dark. Colours of three numbers are for shades that let something through. */
export interface DarkRamp {
  /** the stage, and its lighter middle */
  bg: string;
  lift: string;
  /** texts, from the strongest to the faintest */
  tx: string;
  tx2: string;
  tx3: string;
  tx4: string;
  /** small surfaces that cover what lies below */
  screen: string;
  raised: string;
  raised2: string;
  /** lines and fills that let something through */
  mist: string;
  /** what the board is made of */
  glass: string;
}

export interface LightRamp extends Omit<DarkRamp, "raised" | "raised2" | "mist"> {
  line: string;
  ink: string;
}

/** What a tutor's own colours add to a ramp. */
export interface TutorInk {
  /** what the tutor says */
  ai: string;
  beam: string;
  beamCore: string;
  accent: string;
  accentTx: string;
}

/** The light behind a tutor: degrees on the colour wheel, and a share. */
export interface Glow {
  hue: number;
  spread: number;
  sat: number;
}

export interface PersonaTone {
  dark: DarkRamp & TutorInk;
  light: LightRamp & TutorInk;
  glow: Glow;
}

/** The tutors of the house, by their keys. */
export const SPLIT_PERSONA_TONES: Record<string, PersonaTone> = {
  jasmine: {
    dark: {
      bg: "#0D1514",
      lift: "#17251F",
      tx: "#E8EFEC",
      tx2: "#C4D3CD",
      tx3: "#8FA59D",
      tx4: "#617770",
      screen: "#14201D",
      raised: "24,36,33",
      raised2: "38,54,50",
      mist: "196,214,206",
      glass: "20,32,29",
      ai: "#F8C4A4",
      beam: "#BFE6DA",
      beamCore: "#E3F5EF",
      accent: "#6CCFB5",
      accentTx: "#A7EBD9",
    },
    light: {
      bg: "#EDF4F1",
      lift: "#FBFCFB",
      tx: "#1D2B28",
      tx2: "#3B4C47",
      tx3: "#647A73",
      tx4: "#A2B5AE",
      screen: "#FFFFFF",
      line: "#D9E6E1",
      ink: "29,43,40",
      glass: "255,255,255",
      ai: "#B4532A",
      beam: "#5FBFA6",
      beamCore: "#8FD8C5",
      accent: "#2E9C83",
      accentTx: "#1F7A66",
    },
    glow: { hue: 166, spread: 14, sat: 0.6 },
  },
  kai: {
    dark: {
      bg: "#081218",
      lift: "#0F2029",
      tx: "#E3EEF2",
      tx2: "#BCD0D8",
      tx3: "#86A0AB",
      tx4: "#58717C",
      screen: "#0E1B22",
      raised: "16,30,38",
      raised2: "28,46,56",
      mist: "170,200,212",
      glass: "13,26,33",
      ai: "#7FE0F2",
      beam: "#9EE7F5",
      beamCore: "#D2F6FC",
      accent: "#38BDF8",
      accentTx: "#7DD3FC",
    },
    light: {
      bg: "#EAF2F5",
      lift: "#F8FBFC",
      tx: "#10232B",
      tx2: "#2C4651",
      tx3: "#5A7581",
      tx4: "#9BB1BA",
      screen: "#FFFFFF",
      line: "#D6E4EA",
      ink: "16,35,43",
      glass: "255,255,255",
      ai: "#0E7490",
      beam: "#22B8D6",
      beamCore: "#67D3E8",
      accent: "#0284C7",
      accentTx: "#0369A1",
    },
    glow: { hue: 192, spread: 14, sat: 0.8 },
  },
  savage: {
    dark: {
      bg: "#0B0C0A",
      lift: "#171A14",
      tx: "#ECEEE8",
      tx2: "#C9CCC2",
      tx3: "#90958A",
      tx4: "#62665D",
      screen: "#141612",
      raised: "26,28,24",
      raised2: "40,43,37",
      mist: "205,210,198",
      glass: "20,22,18",
      ai: "#C6F06E",
      beam: "#D9F99D",
      beamCore: "#ECFCCB",
      accent: "#A3E635",
      accentTx: "#D9F99D",
    },
    light: {
      bg: "#EFF0EC",
      lift: "#FBFBF9",
      tx: "#181A15",
      tx2: "#383C33",
      tx3: "#676C60",
      tx4: "#A6AA9F",
      screen: "#FFFFFF",
      line: "#DFE1DA",
      ink: "24,26,21",
      glass: "255,255,255",
      ai: "#4D7C0F",
      beam: "#84CC16",
      beamCore: "#A3E635",
      accent: "#65A30D",
      accentTx: "#4D7C0F",
    },
    glow: { hue: 118, spread: 10, sat: 0.7 },
  },
  quirky: {
    dark: {
      bg: "#100E1C",
      lift: "#1D1731",
      tx: "#EEEAF6",
      tx2: "#CEC6E0",
      tx3: "#988EAF",
      tx4: "#675E7E",
      screen: "#181428",
      raised: "30,25,48",
      raised2: "46,39,68",
      mist: "206,198,224",
      glass: "24,20,40",
      ai: "#FF9F9A",
      beam: "#FBC7B5",
      beamCore: "#FDE3D7",
      accent: "#FB7185",
      accentTx: "#FDA4AF",
    },
    light: {
      bg: "#F5F0F4",
      lift: "#FDFBFD",
      tx: "#231B2E",
      tx2: "#43374F",
      tx3: "#76698A",
      tx4: "#B3A8C2",
      screen: "#FFFFFF",
      line: "#E8DEE8",
      ink: "35,27,46",
      glass: "255,255,255",
      ai: "#BE3455",
      beam: "#FB7185",
      beamCore: "#FDA4AF",
      accent: "#E11D48",
      accentTx: "#BE123C",
    },
    glow: { hue: 350, spread: 16, sat: 0.78 },
  },
};

/** For every other tutor. */
export const SPLIT_GREEN_TONE: PersonaTone = {
  dark: {
    bg: "#0E1111",
    lift: "#17201D",
    tx: "#E6E9E7",
    tx2: "#C1C9BE",
    tx3: "#8B9A8F",
    tx4: "#5F6B63",
    screen: "#161A19",
    raised: "29,32,32",
    raised2: "40,43,43",
    mist: "193,201,190",
    glass: "22,26,25",
    ai: "#95F6C0",
    beam: "#B5F0D2",
    beamCore: "#DDF9EA",
    accent: "#79DAA6",
    accentTx: "#95F6C0",
  },
  light: {
    bg: "#EDF1F0",
    lift: "#F8FAF9",
    tx: "#1C292A",
    tx2: "#3E4942",
    tx3: "#657678",
    tx4: "#A3B3AE",
    screen: "#FFFFFF",
    line: "#DCE6E2",
    ink: "28,41,42",
    glass: "255,255,255",
    ai: "#00915A",
    beam: "#34D399",
    beamCore: "#6EE7B7",
    accent: "#00A862",
    accentTx: "#00915A",
  },
  glow: { hue: 158, spread: 16, sat: 0.7 },
};
