import { findExpression, foldedLine } from "./highlight";

test("an expression is found in whatever letters the line has it", () => {
  expect(findExpression("I can't believe it", "CAN'T")).toEqual(["I ", "can't", " believe it"]);
  expect(findExpression("So it goes, and so on", "so")).toEqual(["", "So", " it goes, and so on"]);
  expect(findExpression("I can't believe it", "cannot")).toBeNull();
});

test("a line is cut after 48 letters", () => {
  expect(foldedLine("a".repeat(48))).toBe("a".repeat(48));
  expect(foldedLine("a".repeat(49))).toBe(`${"a".repeat(48)}…`);
});
