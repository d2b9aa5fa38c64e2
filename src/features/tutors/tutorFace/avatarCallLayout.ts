// Where everything stands in a call with a tutor who has a face. All sizes are points.

export interface Rect {
  left: number;
  top: number;
  width: number;
  height: number;
}

/** Above each other, or on wide screens the tutor at the left and all the rest at the right. */
export type SplitMode = "stacked" | "wide";

export interface AvatarCallLayoutInput {
  width: number;
  height: number;
  /** The window has no room for anything above or below another thing. */
  isLow?: boolean;
  insetTop: number;
  headerBottom: number;
  dockBottom: number;
  dockBallSize: number;
  /** between the ball and the button beside it */
  dockGap: number;
  dockHangupSize: number;
  boardVisible: boolean;
  /** as the learner has pulled it, in this arrangement */
  boardHeight?: number;
  projectorDeviceW: number;
  projectorDeviceH: number;
}

export interface AvatarCallLayout {
  mode: SplitMode;
  teacher: Rect;
  /** the light behind the tutor, and the one behind the wave that stands in for the tutor */
  glow: Rect;
  glowWave: Rect;
  wave: Rect;
  subtitles: Rect;
  /** where the text is held, as a share of the column's height; null where it follows the lines */
  subtitleAnchor: number | null;
  subtitleOverTeacher: boolean;
  /** the share of the column that fades out at its top */
  subtitleFadeTop: number;
  /** the share of the column that lies over the tutor */
  subtitleTeacherOverlap: number | null;
  textAlign: "center" | "left";
  board: Rect;
  /** how low and how high the board can be pulled */
  boardRange: [lowest: number, highest: number];
  projectorAnchor: { right: number; bottom: number };
}

/** of the tutor's picture: width to height */
export const TEACHER_AR = 420 / 533;
/** The figure inside of that picture, as shares of its height. */
export const FIGURE_TOP = 0.2;
export const FIGURE_BOTTOM = 0.85;
/** How much of the free band the figure fills. */
export const FIGURE_FILL = 0.8;

const FIGURE_SPAN = FIGURE_BOTTOM - FIGURE_TOP;
const GAP_ABOVE_DOCK = 28;
const SUBTITLES_FADE = 0.11;
/** What the captions keep above a board, with the gap between the two. */
const SUBTITLES_ROOM = 90;
/** of the band in which the tutor stands, before the board is made lower than usual */
const LOWEST_TEACHER = 90;

/** The lower bound wins when the two are crossed. */
const clamp = (value: number, low: number, high: number) =>
  Math.max(low, Math.min(Math.max(low, high), value));

const rect = (left: number, top: number, width: number, height: number): Rect => ({
  left: Math.round(left),
  top: Math.round(top),
  width: Math.round(width),
  height: Math.round(height),
});

const around = (x: number, y: number, width: number, height: number) =>
  rect(x - width / 2, y - height / 2, width, height);

/** Centres the figure, not its picture, in a band. */
function fitTeacher(bandTop: number, bandHeight: number, widest: number) {
  const height = Math.min((Math.max(0, bandHeight) * FIGURE_FILL) / FIGURE_SPAN, widest / TEACHER_AR);
  const span = height * FIGURE_SPAN;
  const top = bandTop + (bandHeight - span) / 2 - height * FIGURE_TOP;
  return { width: height * TEACHER_AR, height, top, chest: top + FIGURE_TOP * height + 0.45 * span };
}

export const isWideSplit = (width: number, height: number): boolean =>
  width >= 900 && width / Math.max(1, height) >= 1.2;

export function computeAvatarCallLayout(input: AvatarCallLayoutInput): AvatarCallLayout {
  const { width, height, dockBottom, dockBallSize, projectorDeviceW, projectorDeviceH } = input;
  const contentBottom = height - dockBottom - dockBallSize - GAP_ABOVE_DOCK;
  const dockRight = width / 2 + dockBallSize / 2 + input.dockGap + input.dockHangupSize;
  const projectorAnchor = {
    right: Math.max(0, Math.min(16, width - dockRight - projectorDeviceW - 8)),
    bottom: Math.round(dockBottom + dockBallSize / 2 - projectorDeviceH / 2),
  };
  const arrange = input.isLow ? arrangeLow : isWideSplit(width, height) ? arrangeWide : arrangeStacked;
  return { ...arrange(input, contentBottom), projectorAnchor };
}

type Arrangement = Omit<AvatarCallLayout, "projectorAnchor">;

function arrangeStacked(input: AvatarCallLayoutInput, contentBottom: number): Arrangement {
  const { width, headerBottom, boardVisible } = input;
  const middle = width / 2;
  const scale = clamp(Math.min(width / 390, input.height / 844), 1, 1.5);
  const waveTop = input.insetTop + 52;
  const usualBand = 260 * scale;
  const usualBottom = waveTop + usualBand + 4;

  const wanted = 220 * Math.min(scale, 1.35);
  // In a low window the tutor gives way to the board.
  const givesWay = boardVisible && contentBottom - usualBottom - SUBTITLES_ROOM < wanted;
  const besideTeacher = contentBottom - headerBottom - LOWEST_TEACHER - SUBTITLES_ROOM;
  const usualHeight = Math.min(wanted, Math.max(120, besideTeacher));
  const highest = Math.max(usualHeight, contentBottom - usualBottom - 10 - 64);
  const boardRange: [number, number] = [120, Math.round(highest)];
  const boardHeight = clamp(input.boardHeight ?? usualHeight, ...boardRange);
  const boardWidth = Math.min(width - 32, 640);
  const board = rect(middle - boardWidth / 2, contentBottom - boardHeight, boardWidth, boardHeight);

  const aboveBoard = Math.max(headerBottom, board.top - SUBTITLES_ROOM);
  const teacherBottom = givesWay ? Math.min(usualBottom, aboveBoard) : usualBottom;
  const waveBand = Math.max(0, teacherBottom - waveTop - 4);
  const figure = fitTeacher(headerBottom, teacherBottom - headerBottom, width);

  const columnWidth = Math.min(width, 720);
  const columnTop = Math.min(teacherBottom, figure.top + 0.62 * figure.height);
  const columnBottom = Math.max(teacherBottom + 60, boardVisible ? board.top - 10 : contentBottom);
  const subtitles = rect(middle - columnWidth / 2, columnTop, columnWidth, columnBottom - columnTop);
  const share = (y: number) => (y - subtitles.top) / Math.max(1, subtitles.height);
  const overlap = share(teacherBottom);

  const waveWidth = Math.min(width, 640);
  const waveMiddle = waveTop + waveBand / 2;
  return {
    mode: "stacked",
    teacher: rect((width - figure.width) / 2, figure.top, figure.width, figure.height),
    glow: around(middle, figure.chest, waveWidth * 1.25 * (waveBand / usualBand), waveBand * 1.25),
    glowWave: around(middle, waveMiddle, waveWidth * 1.3, 170 * scale),
    wave: around(middle, waveMiddle, waveWidth, Math.min(140 * scale, waveBand)),
    subtitles,
    subtitleAnchor: share((teacherBottom + subtitles.top + subtitles.height) / 2),
    subtitleOverTeacher: true,
    subtitleFadeTop: Math.max(SUBTITLES_FADE, overlap * 0.9),
    subtitleTeacherOverlap: overlap,
    textAlign: "center",
    board,
    boardRange,
  };
}

function arrangeWide(input: AvatarCallLayoutInput, contentBottom: number): Arrangement {
  const { width, headerBottom, boardVisible } = input;
  const scale = input.height / 800;
  const middle = headerBottom + (contentBottom - headerBottom) / 2;
  const columnLeft = 0.52 * width;
  const columnWidth = width - 72 * scale - columnLeft;
  const figure = fitTeacher(headerBottom, contentBottom - headerBottom, columnLeft / 0.9);
  const waveX = 0.3 * width;
  const teacherX = Math.min(waveX, columnLeft - figure.width / 2);

  const waveWidth = 520 * scale;
  const columnTop = Math.max(96 * scale, headerBottom + 16);
  const gap = 16 * scale;
  const lowest = 150 * scale;
  const highest = Math.max(lowest, contentBottom - columnTop - gap - 130 * scale);
  const boardHeight = clamp(input.boardHeight ?? 270 * scale, lowest, highest);
  const board = rect(columnLeft, contentBottom - boardHeight, columnWidth, boardHeight);
  const columnBottom = boardVisible ? board.top - gap : contentBottom;
  const subtitles = rect(columnLeft, columnTop, columnWidth, columnBottom - columnTop);
  const anchor = ((headerBottom + contentBottom) / 2 - subtitles.top) / Math.max(1, subtitles.height);
  return {
    mode: "wide",
    teacher: rect(teacherX - figure.width / 2, figure.top, figure.width, figure.height),
    glow: around(teacherX, figure.chest, waveWidth * TEACHER_AR * 2.3, waveWidth * 1.2),
    glowWave: around(waveX, middle, Math.min(0.6 * width, 760 * scale), 240 * scale),
    wave: rect(waveX - 260 * scale, middle - 90 * scale, waveWidth, 180 * scale),
    subtitles,
    subtitleAnchor: boardVisible ? null : clamp(anchor, 0, 1),
    subtitleOverTeacher: false,
    subtitleFadeTop: SUBTITLES_FADE,
    subtitleTeacherOverlap: null,
    textAlign: "left",
    board,
    boardRange: [Math.round(lowest), Math.round(highest)],
  };
}

/** Tutor, captions and board side by side; the captions take the board's place while it is away. */
function arrangeLow(input: AvatarCallLayoutInput, contentBottom: number): Arrangement {
  const { width, boardVisible } = input;
  const wide = arrangeWide({ ...input, boardVisible: false }, contentBottom);
  const { top, height, left, width: columnWidth } = wide.subtitles;
  const right = left + columnWidth;
  const textLeft = 0.3 * width;
  const boardLeft = 0.58 * width;
  const aside = wide.teacher.left + wide.teacher.width / 2 - textLeft / 2;
  const move = (place: Rect): Rect => ({ ...place, left: Math.round(place.left - aside) });
  return {
    ...wide,
    teacher: move(wide.teacher),
    glow: move(wide.glow),
    glowWave: move(wide.glowWave),
    wave: move(wide.wave),
    subtitles: rect(textLeft, top, (boardVisible ? boardLeft - 12 : right) - textLeft, height),
    subtitleAnchor: boardVisible ? null : wide.subtitleAnchor,
    board: rect(boardLeft, top, right - boardLeft, height),
    boardRange: [height, height],
  };
}
