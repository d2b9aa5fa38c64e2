/*
 * Checks that labels split at a separator between two texts and otherwise stay whole.
 */
import { twoLineLabel } from "./twoLineLabel";

test.each([
  ["I was wrong — don't know it", "I was wrong\ndon't know it"],
  ["记错了，其实不认识", "记错了\n其实不认识"],
  ["Well-known words", "Well-known words"],
  ["Next —", "Next —"],
])("%s", (label, lines) => expect(twoLineLabel(label)).toBe(lines));
