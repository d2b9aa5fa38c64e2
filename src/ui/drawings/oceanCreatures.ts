const BODY = "#F5F9FC";
const FIN = "#D7E1EB";
const SHADE = "#E4EAF1";
const LINE = "#94A3B8";
const DARK = "#0F172A";
const WHITE = "#FFFFFF";

/** One stroke of the pen, in a box of 100 by 100 about the origin; later parts lie on top. */
export type CreaturePart =
  | readonly ["c", x: number, y: number, radius: number, fill: string]
  | readonly ["e", x: number, y: number, radiusX: number, radiusY: number, fill: string]
  | readonly ["p", outline: string, fill: string]
  | readonly ["s", path: string, stroke: string, width: number]
  | readonly ["l", x1: number, y1: number, x2: number, y2: number, stroke: string, width: number];

export interface OceanCreature {
  key: string;
  label: string;
  parts: readonly CreaturePart[];
}

export const AVATAR_COLORS = [
  "#38BDF8",
  "#6366F1",
  "#A855F7",
  "#F59E0B",
  "#22D3EE",
  "#10B981",
  "#FB7185",
  "#EC4899",
] as const;

/** An eye with its glint. */
const eye = (x: number, y: number, radius: number): CreaturePart[] => [
  ["c", x, y, radius, DARK],
  ["c", x - 1, y - 1.1, 1, WHITE],
];

/** A wide open eye that looks down to the right. */
const wideEye = (x: number, y: number, radius: number, pupil: number): CreaturePart[] => [
  ["c", x, y, radius, WHITE],
  ["c", x + 1, y + 1, pupil, DARK],
];

/** What an avatar is chosen from: the order is part of everybody's picture. */
export const AVATAR_CREATURES: readonly OceanCreature[] = [
  {
    key: "orvo",
    label: "奥沃",
    parts: [
      ["p", "M-8 -14 C-5 -23 3 -30 13 -31 C10 -25 10 -18 14 -10 Z", FIN],
      [
        "p",
        "M-30 2 C-30 -12 -17 -19 -2 -18 C16 -17 27 -7 36 5 C27 10 14 16 -2 17 C-18 18 -30 13 -30 2 Z",
        BODY,
      ],
      ["p", "M-27 -3 C-33 -3 -40 -1 -43 3 C-44 7 -41 9 -37 9 C-32 10 -27 11 -23 11 Z", BODY],
      ["p", "M30 3 C32 -5 36 -12 43 -16 C45 -9 44 -3 40 2 C45 5 46 11 43 17 C36 15 32 10 30 3 Z", FIN],
      ["s", "M-16 12 Q2 15 21 6", LINE, 1.6],
      ...eye(-18, -4, 3.2),
      ["s", "M-37 5 Q-29 8 -23 3", DARK, 2],
    ],
  },
  {
    key: "whale",
    label: "鲸鱼",
    parts: [
      ["s", "M-13 -20 L-13 -33", LINE, 2.4],
      ["s", "M-16 -20 Q-17 -29 -24 -30", LINE, 2.4],
      ["s", "M-10 -20 Q-9 -29 -2 -30", LINE, 2.4],
      [
        "p",
        "M-38 6 C-38 -10 -25 -17 -10 -17 C8 -17 18 -7 34 -6 C32 10 16 24 -8 24 C-27 24 -38 18 -38 6 Z",
        BODY,
      ],
      [
        "p",
        "M29 -4 C27 -10 27 -16 22 -21 C29 -22 34 -19 36 -15 C38 -20 42 -22 45 -20 C45 -12 42 -6 36 -3 Z",
        FIN,
      ],
      ["s", "M-18 17 Q0 19 17 8", LINE, 1.6],
      ...eye(-22, 0, 3.2),
      ["s", "M-34 7 Q-28 12 -20 9", DARK, 2],
    ],
  },
  {
    key: "octopus",
    label: "章鱼",
    parts: [
      ["c", -22.7, 5.2, 6, FIN],
      ["c", -16.2, 14.3, 6, FIN],
      ["c", -5.2, 19.8, 6, FIN],
      ["c", 5.2, 19.8, 6, FIN],
      ["c", 16.2, 14.3, 6, FIN],
      ["c", 22.7, 5.2, 6, FIN],
      ["c", 0, -4, 22, BODY],
      ...wideEye(-8, -3, 4, 2.6),
      ...wideEye(8, -3, 4, 2.6),
      ["s", "M-4 6 Q0 9.5 4 6", DARK, 1.8],
    ],
  },
  {
    key: "nautilus",
    label: "鹦鹉螺",
    parts: [
      [
        "p",
        "M22 14 C14 24 2 28 -9 26 C-24 23 -34 11 -33 -3 C-32 -19 -19 -29 -4 -28 C11 -27 21 -15 20 -2 C20 4 24 8 22 14 Z",
        BODY,
      ],
      ["s", "M12 1 A18 18 0 1 0 -10 16", LINE, 2],
      ["s", "M7 0 A12 12 0 1 0 -7 10", LINE, 2],
      ["s", "M2 -1 A7 7 0 1 0 -5 5", LINE, 2],
      ["l", 22, 4, 33, 1, FIN, 2.4],
      ["l", 23, 10, 36, 10, FIN, 2.4],
      ["l", 21, 16, 32, 20, FIN, 2.4],
      ["c", 14, 11, 2.6, DARK],
    ],
  },
  {
    key: "shark",
    label: "鲨鱼",
    parts: [
      ["p", "M-8 -12 C-6 -24 0 -33 10 -37 C8 -27 10 -18 16 -10 Z", FIN],
      [
        "p",
        "M-41 3 C-34 -10 -18 -15 -2 -14 C15 -13 26 -5 34 1 C26 9 13 15 -4 15 C-20 15 -34 12 -41 3 Z",
        BODY,
      ],
      ["p", "M29 1 C33 -7 37 -15 44 -19 C43 -11 41 -5 39 0 C41 5 42 9 42 14 C36 11 32 6 29 1 Z", FIN],
      ["p", "M-36 7 C-22 9 -2 9 26 6 C17 12 8 15 -4 15 C-19 15 -30 12 -36 7 Z", SHADE],
      ["p", "M-8 10 C-5 18 1 25 10 28 C10 21 9 15 6 9 Z", FIN],
      ...eye(-22, -3, 3),
      ["s", "M-33 7 Q-26 9 -19 5", DARK, 2],
    ],
  },
  {
    key: "turtle",
    label: "海龟",
    parts: [
      ["e", -17, 26, 7, 6, FIN],
      ["e", 17, 26, 7, 6, FIN],
      ["e", -24, -6, 10, 6.5, FIN],
      ["e", 24, -6, 10, 6.5, FIN],
      ["c", 0, -25, 8.5, BODY],
      ["c", -3.4, -27, 1.7, DARK],
      ["c", 3.4, -27, 1.7, DARK],
      ["e", 0, 6, 21, 24, SHADE],
      ["s", "M0 -6 L10 0 L10 12 L0 18 L-10 12 L-10 0 Z", LINE, 1.8],
      ["l", 10, 0, 18, -5, LINE, 1.6],
      ["l", 10, 12, 18, 17, LINE, 1.6],
      ["l", 0, 18, 0, 28, LINE, 1.6],
      ["l", -10, 12, -18, 17, LINE, 1.6],
      ["l", -10, 0, -18, -5, LINE, 1.6],
    ],
  },
  {
    key: "crab",
    label: "螃蟹",
    parts: [
      ["l", -18, 14, -32, 19, FIN, 2.6],
      ["l", -15, 19, -26, 28, FIN, 2.6],
      ["l", 18, 14, 32, 19, FIN, 2.6],
      ["l", 15, 19, 26, 28, FIN, 2.6],
      ["e", 0, 9, 24, 16, BODY],
      ["c", -25, -7, 8, FIN],
      ["c", 25, -7, 8, FIN],
      ["l", -25, -7, -27, -14, LINE, 1.5],
      ["l", 25, -7, 27, -14, LINE, 1.5],
      ["l", -8, -4, -9, -14, BODY, 3],
      ["l", 8, -4, 9, -14, BODY, 3],
      ["c", -9, -17, 4.5, BODY],
      ["c", 9, -17, 4.5, BODY],
      ["c", -9, -17, 2.4, DARK],
      ["c", 9, -17, 2.4, DARK],
      ["s", "M-6 10 Q0 15 6 10", DARK, 1.8],
    ],
  },
  {
    key: "jellyfish",
    label: "水母",
    parts: [
      ["s", "M-18 4 Q-23 13 -18 20 Q-14 26 -19 32", FIN, 3],
      ["s", "M-9 5 Q-14 15 -9 23 Q-5 30 -9 37", FIN, 3],
      ["s", "M0 5 Q-5 15 0 24 Q5 32 0 40", FIN, 3],
      ["s", "M9 5 Q4 15 9 23 Q13 30 9 37", FIN, 3],
      ["s", "M18 4 Q13 13 18 20 Q22 26 17 32", FIN, 3],
      ["p", "M-27 4 C-28 -20 -15 -34 0 -34 C15 -34 28 -20 27 4 C18 10 -18 10 -27 4 Z", BODY],
      ["s", "M-25 2 Q-20 8 -15 3 Q-10 9 -5 4 Q0 9 5 4 Q10 9 15 3 Q20 8 25 2", LINE, 1.8],
      ...eye(-9, -12, 3),
      ...eye(9, -12, 3),
      ["s", "M-4 -6 Q0 -2.5 4 -6", DARK, 1.8],
    ],
  },
  {
    key: "seahorse",
    label: "海马",
    parts: [
      ["s", "M-2 -14 C-12 -4 8 6 -2 18", BODY, 15],
      ["s", "M-13 -2 Q-17 4 -12 10", FIN, 6],
      ["c", 2, -21, 12, BODY],
      ["p", "M10 -26 C17 -25 22 -22 26 -20 C28 -18 27 -14 24 -14 C18 -14 13 -14 9 -14 Z", BODY],
      ["l", -3, -32, -6, -38, FIN, 2.4],
      ["l", 4, -33, 5, -40, FIN, 2.4],
      ["s", "M-3 20 C-6 34 12 38 14 27 C15 20 6 20 7 26", BODY, 7],
      ...eye(5, -22, 3),
    ],
  },
  {
    key: "starfish",
    label: "海星",
    parts: [
      [
        "p",
        "M-5 -33 Q0 -42 5 -33 L10 -14 L30 -14 Q40 -12 33 -5 L17 8 L23 27 Q24 38 14 32 L0 21 L-14 32 Q-24 38 -23 27 L-17 8 L-33 -5 Q-40 -12 -30 -14 L-10 -14 Z",
        BODY,
      ],
      ["c", 0, -24, 1.6, LINE],
      ["c", -15, 22, 1.6, LINE],
      ["c", 15, 22, 1.6, LINE],
      ...eye(-7, -3, 3.2),
      ...eye(7, -3, 3.2),
      ["s", "M-5 6 Q0 10.5 5 6", DARK, 1.8],
    ],
  },
  {
    key: "pufferfish",
    label: "河豚",
    parts: [
      ["l", 0, -24, 0, -35, FIN, 3],
      ["l", 17, -17, 25, -25, FIN, 3],
      ["l", 24, 0, 35, 0, FIN, 3],
      ["l", 17, 17, 25, 25, FIN, 3],
      ["l", 0, 24, 0, 35, FIN, 3],
      ["l", -17, 17, -25, 25, FIN, 3],
      ["l", -24, 0, -35, 0, FIN, 3],
      ["l", -17, -17, -25, -25, FIN, 3],
      ["c", 0, 0, 26, BODY],
      ["s", "M-19 11 Q0 24 19 11", LINE, 1.6],
      ...wideEye(-10, -6, 4.5, 3),
      ...wideEye(10, -6, 4.5, 3),
      ["c", 0, 5, 3.5, DARK],
    ],
  },
  {
    key: "seal",
    label: "海豹",
    parts: [
      ["e", -12, 27, 9, 5, FIN],
      ["e", 10, 28, 9, 5, FIN],
      ["p", "M26 15 C33 8 39 6 43 8 C41 12 40 15 42 20 C37 24 31 24 25 21 Z", FIN],
      ["e", 4, 13, 27, 16, BODY],
      ["c", -12, -10, 15, BODY],
      ["l", -19, -5, -31, -8, LINE, 1.4],
      ["l", -19, -3, -31, -2, LINE, 1.4],
      ["l", -5, -5, 7, -8, LINE, 1.4],
      ["l", -5, -3, 7, -2, LINE, 1.4],
      ["c", -18, -13, 2.8, DARK],
      ["c", -6, -13, 2.8, DARK],
      ["e", -12, -7, 3.2, 2.2, LINE],
      ["s", "M-16 -3 Q-12 1 -8 -3", DARK, 1.8],
    ],
  },
  {
    key: "penguin",
    label: "企鹅",
    parts: [
      ["e", -8, 34, 7, 3.6, LINE],
      ["e", 8, 34, 7, 3.6, LINE],
      ["e", -22, 10, 5.5, 14, FIN],
      ["e", 22, 10, 5.5, 14, FIN],
      ["e", 0, 11, 20, 23, FIN],
      ["e", 0, 15, 14, 18, BODY],
      ["c", 0, -18, 16, FIN],
      ["e", 0, -14, 12, 10.5, BODY],
      ["p", "M-4 -13 L4 -13 L0 -7 Z", LINE],
      ["c", -6, -18, 2.6, DARK],
      ["c", 6, -18, 2.6, DARK],
    ],
  },
  {
    key: "narwhal",
    label: "独角鲸",
    parts: [
      ["l", -20, -10, -34, -30, BODY, 4.5],
      ["l", -28, -18, -23, -20, LINE, 1.3],
      ["l", -32, -24, -27, -26, LINE, 1.3],
      [
        "p",
        "M-36 8 C-36 -7 -23 -14 -8 -14 C9 -14 19 -5 34 -2 C30 12 15 23 -7 23 C-26 23 -36 19 -36 8 Z",
        BODY,
      ],
      ["p", "M29 0 C29 -7 31 -13 37 -17 C39 -13 39 -9 39 -6 C42 -6 45 -4 46 0 C42 5 35 6 30 4 Z", FIN],
      ["s", "M-16 17 Q2 19 18 9", LINE, 1.6],
      ...eye(-20, 2, 3),
      ["s", "M-32 9 Q-26 13 -18 10", DARK, 2],
    ],
  },
  {
    key: "mantaray",
    label: "蝠鲼",
    parts: [
      ["s", "M2 20 C4 30 10 36 20 38", LINE, 2.4],
      ["p", "M-14 -18 C-16 -26 -12 -31 -6 -31 C-8 -27 -7 -23 -4 -20 Z", FIN],
      ["p", "M14 -18 C16 -26 12 -31 6 -31 C8 -27 7 -23 4 -20 Z", FIN],
      [
        "p",
        "M0 -23 C15 -23 24 -14 40 -8 C45 -6 45 -2 40 -1 C29 2 20 7 12 15 C6 22 -6 22 -12 15 C-20 7 -29 2 -40 -1 C-45 -2 -45 -6 -40 -8 C-24 -14 -15 -23 0 -23 Z",
        BODY,
      ],
      ["s", "M-9 11 Q0 17 9 11", LINE, 1.6],
      ...eye(-8, -10, 3),
      ...eye(8, -10, 3),
      ["s", "M-5 -1 Q0 3 5 -1", DARK, 1.8],
    ],
  },
  {
    key: "anglerfish",
    label: "灯笼鱼",
    parts: [
      ["s", "M-4 -16 C-4 -32 -18 -36 -26 -28", LINE, 2.2],
      ["c", -28, -24, 6, WHITE],
      ["c", -28, -24, 3.4, BODY],
      ["p", "M24 4 C31 -4 37 -9 42 -10 C41 -3 41 9 42 16 C36 15 30 11 24 4 Z", FIN],
      ["e", 0, 5, 28, 22, BODY],
      ["p", "M-27 6 C-20 2 -6 2 3 7 C0 18 -9 23 -17 21 C-23 18 -27 13 -27 6 Z", LINE],
      ["p", "M-22 4.5 L-16 3.5 L-18 10 Z", BODY],
      ["p", "M-13 3 L-7 3.5 L-10 10 Z", BODY],
      ["p", "M-17 21 L-10 21 L-13 15 Z", BODY],
      ...wideEye(-13, -6, 4.2, 2.8),
      ...wideEye(3, -7, 4.2, 2.8),
    ],
  },
];
