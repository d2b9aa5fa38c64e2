/** A shape in SVG terms. */
export interface ArtShape {
  d: string;
  fill?: string;
  stroke?: string;
  strokeWidth?: number;
}

export interface Art {
  viewBox: string;
  shapes: ArtShape[];
}

const BODY =
  "M93 40.74 C92 37.4 88.6 35.6 85 34.6 C82.6 25.4 73.6 20.4 62.5 20.4 C57.6 20.4 53.4 21.2 49.6 22.6 " +
  "C45.6 18.6 39.6 16.98 33.6 16.98 C36 20.8 37 25 36.4 29.6 C26.6 35.6 19.8 45 17 56.6 " +
  "C12.6 57.8 8.8 61.4 7 66.6 C11 66 15 66.8 18.2 69 C18.6 74.6 21.2 79.6 25.6 83.02 " +
  "C28 76.6 27.8 69 25 62.2 C29.6 56.4 36.4 53 44.6 52.4 C47.4 52.8 50 53.2 52.6 53.4 " +
  "C51.6 59.4 48.4 64.6 43.4 68.6 C52.6 69 60.4 63.4 64.4 54 C73 54 80.6 51.6 85.6 47.4 " +
  "C89.4 46.4 92.4 44 93 40.74 Z";

/** The mascot in colour, leaping. Its green holds on light and on dark. */
export const LOGO_MARK: Art = {
  viewBox: "4.5 9.94 91 80.11",
  shapes: [{ d: BODY, fill: "#00B86C", stroke: "#00B86C", strokeWidth: 2.5 }],
};

/** The name, written with one round pen. */
export const WORDMARK = {
  viewBox: "-6.0 -9.18 346.0 88.36",
  aspectRatio: 466 / 119,
  strokeWidth: 12,
  d:
    "M32.5 11.5 C28.5 4 23.12 0 17.0 0 C6.80 0 1 6.5 1 16.5 C1 27 8.5 30.5 17.0 34 " +
    "C26 37.6 34 42.4 34 52.8 C34 63.6 26.52 70 16.66 70 C8.84 70 4 66 0 58 M51.5 47.5 H91.5 " +
    "A20 22.5 0 1 0 83.81 65.23 M111.0 0 V70 M127.5 25.0 L146.0 70 L164.5 25.0 M219.0 47.5 " +
    "A20 22.5 0 1 0 179.0 47.5 A20 22.5 0 1 0 219.0 47.5 M219.0 25.0 V70 M239.5 25.0 V70 M239.5 44.0 " +
    "A18 19 0 0 1 275.5 44.0 V70 M334.0 47.5 A20 22.5 0 1 0 294.0 47.5 A20 22.5 0 1 0 334.0 47.5Z",
};
