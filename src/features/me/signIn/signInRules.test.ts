import { extractToken } from "./browserSignIn";
import { cleanMobileNumber, isMobileNumber } from "./signInAddress";
import {
  appendVerificationCodeDigit,
  normalizeVerificationCode,
  removeVerificationCodeDigit,
} from "./verificationCode";

test.each([
  ["138-0013-8000", "13800138000"],
  ["+86 138 0013 8000", "13800138000"],
  ["8613800138000", "13800138000"],
  ["86138", "86138"],
  ["13800138000123", "13800138000"],
])("the number %s is read as %s", (typed, number) => {
  expect(cleanMobileNumber(typed)).toBe(number);
  expect(isMobileNumber(number)).toBe(number.length === 11);
});

test("a code keeps its first six digits, however it comes", () => {
  expect(normalizeVerificationCode(" 123 456\n")).toBe("123456");
  expect(normalizeVerificationCode("Code: 1234567")).toBe("123456");
  expect(appendVerificationCodeDigit("123456", "7")).toBe("123456");
  expect(appendVerificationCodeDigit("12", "34")).toBe("12");
  expect(removeVerificationCodeDigit("12")).toBe("1");
  expect(removeVerificationCodeDigit("")).toBe("");
});

test.each([
  ["corvane://auth?token=abc", "abc"],
  ["corvane://auth/?a=1&token=%20a%2Fb%20#end", "a/b"],
  ["corvane://auth?token=", ""],
  ["corvane://auth", ""],
  ["corvane://authority?token=abc", ""],
  ["corvane://auth.example?token=abc", ""],
  ["https://example.com/?next=corvane://auth?token=abc", ""],
  ["corvane://articles/7?token=abc", ""],
])("the link %s carries the token '%s'", (link, token) => {
  expect(extractToken(link)).toBe(token);
});
