/*
 * Checks that names are trimmed and that a bad space or a blank tutor gives no scope.
 */
import { buildVoiceTokenScope } from "./tokenScope";

test.each([
  [" u1 ", 12, "kai", '["u1",12,"kai"]'],
  ["u1", 0, "kai", undefined],
  ["u1", 1.5, "kai", undefined],
  ["u1", 12, " ", undefined],
])("a voice token of %p in space %p with %p belongs to %p", (owner, space, tutor, scope) => {
  expect(buildVoiceTokenScope(owner, space, tutor)).toBe(scope);
});
