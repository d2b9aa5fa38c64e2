import { readTokenAccount } from "./tokenAccount";

const tokenOf = (payload: string) => `head.${Buffer.from(payload).toString("base64url")}.signature`;
test.each([
  [tokenOf('{"public_uid":"mei"}'), "mei"],
  [tokenOf('{"public_uid":"","sub":"7"}'), "7"],
  [tokenOf('{"public_uid":7,"sub":"seven"}'), "seven"],
  [tokenOf("no record"), null],
  ["opaque", null],
])("the token %s belongs to %s", (token, account) => {
  expect(readTokenAccount(token, atob)).toBe(account);
});
