/*
 * Pins down which code is read from a failed request and which sentence the learner gets for it.
 * The fake translator returns the key followed by its values, so an expected text shows both.
 */
import type { Translator } from "@/i18n/messages";
import { extractErrorCode, resolvePersonaCreatorErrorMessage } from "./creatorErrors";

const t: Translator = (key, values) => [key, ...Object.values(values ?? {})].join(" ");
const refusal = (data: object) => ({ code: "ERR_BAD_REQUEST", response: { status: 409, data } });

// Codes in the body come first, then those on the error itself. Blank, numeric and transport codes
// are passed over.
test.each([
  [refusal({ code: "", errorCode: " CONFLICT " }), "CONFLICT"],
  [{ code: "ECONNABORTED", response: { errorCode: "INTERNAL" } }, "INTERNAL"],
  [{ code: "ERR_NETWORK" }, ""],
  [{ errorCode: "FULL", code: "BUSY" }, "FULL"],
  [refusal({ code: 409, errorCode: "NOT_FOUND" }), "NOT_FOUND"],
  [undefined, ""],
])("of %j the code is %j", (error, code) => {
  expect(extractErrorCode(error)).toBe(code);
});

// The limit is read from the message only as a whole word: "climax 4" stays plain text.
test.each([
  [{ errorCode: "conflict", message: "You can have MAX  4 coaches." }, "core_voice_custom_limit_reached 4"],
  [{ errorCode: "CONFLICT", message: "自定义老师最多 4 位（max 4）。" }, "core_voice_custom_limit_reached 4"],
  [{ errorCode: "CONFLICT", message: "climax 4" }, "climax 4"],
  [{ errorCode: "VALIDATION_FAILED", message: "A coach needs a name." }, "A coach needs a name."],
  [{ errorCode: "CONFLICT" }, "core_voice_create_failed"],
])("tells of %j", (body, message) => {
  expect(resolvePersonaCreatorErrorMessage(refusal(body), "create", t)).toBe(message);
});

test("a lost connection is told in friendly words", () => {
  const lost = Object.assign(new Error("Network Error"), { code: "ERR_NETWORK" });
  expect(resolvePersonaCreatorErrorMessage(lost, "edit", t)).toBe("core_voice_update_failed");
});
