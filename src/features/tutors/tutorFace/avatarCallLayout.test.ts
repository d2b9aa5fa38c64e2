/*
 * Checks the call layout on phones, small browser windows, a tablet and a phone on its side. Each
 * case changes a few fields of a shared input and compares the resulting rectangles, mostly by how
 * they stand to each other, so that captions, board and tutor keep their order and stay clear of
 * the dock.
 */
import { isLowWindow } from "@/theme/deviceClass";
import { type AvatarCallLayoutInput, computeAvatarCallLayout, isWideSplit } from "./avatarCallLayout";

/**
 * The content ends at 844 - 46 - 72 - 28 = 698, the number the stacked cases below expect.
 */
const phone: AvatarCallLayoutInput = {
  width: 390,
  height: 844,
  insetTop: 47,
  headerBottom: 95,
  dockBottom: 46,
  dockBallSize: 72,
  dockGap: 18,
  dockHangupSize: 48,
  boardVisible: false,
  projectorDeviceW: 46,
  projectorDeviceH: 29,
};
const tablet = { ...phone, width: 1180, height: 820, insetTop: 24, headerBottom: 80, dockBallSize: 92 };

test("only wide screens have two columns", () => {
  // 1024 / 900 is about 1.14, under the needed 1.2, and 899 is one point too narrow. A height of 0
  // is counted as 1, so nothing is divided by zero.
  const sizes = [
    [1024, 768],
    [1024, 900],
    [899, 400],
    [900, 0],
  ] as const;
  expect(sizes.map(([width, height]) => isWideSplit(width, height))).toEqual([true, false, false, true]);
});

test("on a phone the captions begin over the tutor's chest and run down to the board or the dock", () => {
  // The band runs from 95 to 363, so the picture is 268 × 0.8 / 0.65, about 330 high.
  const bare = computeAvatarCallLayout(phone);
  const withBoard = computeAvatarCallLayout({ ...phone, boardVisible: true });
  // The figure, 65 % of the picture, fills 80 % of the band under the header.
  expect(bare.teacher).toEqual({ left: 65, top: 56, width: 260, height: 330 });
  expect(bare.subtitles.top + bare.subtitles.height).toBe(698);
  expect(withBoard.subtitles.top + withBoard.subtitles.height).toBe(withBoard.board.top - 10);
  expect(withBoard.board.top + withBoard.board.height).toBe(698);
  expect(bare.projectorAnchor).toEqual({ right: 16, bottom: 68 });
});

test("a board keeps the height it was pulled to, as far as there is room", () => {
  const high = computeAvatarCallLayout({ ...phone, boardVisible: true, boardHeight: 900 });
  expect(high.board.height).toBe(high.boardRange[1]);
  // Content ends at 354 here, which leaves no room to pull: both limits fall to 120, and the wish
  // for 300 is cut to that.
  const low = computeAvatarCallLayout({ ...phone, height: 500, boardVisible: true, boardHeight: 300 });
  expect([low.boardRange, low.board.height]).toEqual([[120, 120], 120]);
});

test.each([
  [390, 664],
  [360, 640],
  [375, 553],
  [320, 568],
])("at %i × %i the tutor gives way to a board, and the captions end above it", (width, height) => {
  // The tightest case is 553 high: content ends at 429, and the board gets 429 - 48 - 90 - 90 =
  // 201, just over the 200 asked for.
  const browser = { ...phone, width, height, insetTop: 0, headerBottom: 48, dockBottom: 24 };
  const { teacher, glow, subtitles, board } = computeAvatarCallLayout({ ...browser, boardVisible: true });
  expect(board.height).toBeGreaterThanOrEqual(200);
  expect(subtitles.top + subtitles.height).toBeLessThan(board.top);
  expect(subtitles.height).toBeGreaterThan(100);
  const bare = computeAvatarCallLayout(browser);
  expect(teacher.height).toBeLessThan(bare.teacher.height);
  // The glow shrinks in both directions alike; the low precision allows for sides rounded to whole
  // points.
  expect(glow.width / glow.height).toBeCloseTo(bare.glow.width / bare.glow.height, 1);
});

test("on a wide screen the text stands beside the tutor, in the middle unless a board is there", () => {
  const bare = computeAvatarCallLayout(tablet);
  expect(bare).toMatchObject({ mode: "wide", textAlign: "left", subtitleTeacherOverlap: null });
  expect(bare.teacher.left + bare.teacher.width).toBeLessThanOrEqual(bare.subtitles.left);
  // The anchor is a share of the column, so it is turned back into points: (80 + 654) / 2 = 367.
  const middle = bare.subtitles.top + (bare.subtitleAnchor ?? 0) * bare.subtitles.height;
  expect(middle).toBeCloseTo((80 + 820 - 46 - 92 - 28) / 2, 0);
  expect(computeAvatarCallLayout({ ...tablet, boardVisible: true }).subtitleAnchor).toBeNull();
});

test("on a phone that lies on its side tutor, captions and board stand beside each other, above the controls", () => {
  const [width, height] = [844, 390];
  // At 844 wide this misses the 900 for two columns, so without the flag it would be stacked.
  const isLow = isLowWindow(width, height);
  const side = { ...phone, width, height, insetTop: 0, headerBottom: 52, isLow, boardVisible: true };
  const { subtitles, board, teacher } = computeAvatarCallLayout(side);
  expect(teacher.left + teacher.width).toBeLessThan(subtitles.left);
  expect(subtitles.left + subtitles.width).toBeLessThan(board.left);
  expect(board.top + board.height).toBeLessThan(height - side.dockBottom - side.dockBallSize);
  expect(isLowWindow(height, width)).toBe(false);
});
