/*
 * Checks which picture a key leads to: house tutors win over custom ones, and unknown faces, other
 * capitals, inherited names like "toString" and empty keys give none.
 */
import { AVATAR_BY_KEY, PERSONA_AVATARS, resolvePersonaAvatar, resolvePersonaFigure } from "./avatars";

const own = (id: string, avatarKey: string) => ({ id, key: id, avatarKey });

test.each([
  ["kai", [own("kai", "mia")], PERSONA_AVATARS.kai],
  ["a", [own("a", "mia")], AVATAR_BY_KEY.mia.url],
  ["a", [own("a", "stranger")], null],
  ["Kai", undefined, null],
  ["toString", undefined, null],
  ["", [own("", "mia")], null],
])("%j has its picture", (key, tutors, picture) => {
  expect(resolvePersonaAvatar(key, tutors)).toBe(picture);
  // Portrait and figure must agree on whether there is a picture.
  expect(resolvePersonaFigure(key, tutors) === null).toBe(picture === null);
});
