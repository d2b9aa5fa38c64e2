import { sanitizeDiagnosticValue } from "./sanitize";
import { scrubText, scrubValue } from "./scrub";

test.each([
  ["at load (https://u:p@a.example/x.js?v=1#top:12:34)", "at load (https://a.example/x.js:12:34)"],
  ["see wss://a.example/ws?vt=1 or http://", "see wss://a.example/ws or [Filtered URL]"],
  ["sent bearer abc.DEF-1~+/= twice", "sent Bearer [Filtered] twice"],
  [
    "token: abc, api_key='abc' and tokens of love",
    "[Filtered credential], [Filtered credential]' and tokens of love",
  ],
  ["write to mei.lin+1@mail.example.com.", "write to [Filtered email]."],
  ["to: ..mei@mail.example, %.@mail.example", "to: ..[Filtered email], %.@mail.example"],
  ["a".repeat(2500), "a".repeat(2000)],
])("%j is scrubbed", (text, expected) => {
  expect(scrubText(text)).toBe(expected);
});

test("long runs of signs that an address may hold take no time", () => {
  // What others do on this machine meanwhile does not count.
  const start = process.cpuUsage();
  for (const sign of [".", "%", "-", "a.", "%40", "a@", "a@b.", "1:", "token", "bearer ", "http://"]) {
    const text = sign.repeat(60_000 / sign.length);
    scrubText(text);
    sanitizeDiagnosticValue(`${text}=`);
  }
  expect(process.cpuUsage(start).user).toBeLessThan(1_500_000);
});

test("a value loses what its keys call private, and ends where it grows too large", () => {
  const deep = { a: { b: { c: { text: "x", route: "/r?id=1", note: "token=x", list: [1] } } } };
  const unreadable = Object.defineProperty({ fine: 1 }, "broken", {
    enumerable: true,
    get() {
      throw new Error("unreadable");
    },
  });
  expect(
    scrubValue({
      accessToken: null,
      requestBody: { a: 1 },
      messages: undefined,
      many: Array.from({ length: 31 }, (_, index) => index),
      call: () => {},
      unreadable,
      deep,
    }),
  ).toEqual({
    accessToken: "[Filtered]",
    requestBody: "[Filtered]",
    messages: "[Filtered]",
    many: Array.from({ length: 30 }, (_, index) => index),
    unreadable: { fine: 1 },
    deep: { a: { b: { c: "[Truncated]" } } },
  });
  expect(scrubValue({ route: "/r?id=1", note: "token=x" }, "", 3)).toEqual({
    route: "/r",
    note: "[Filtered credential]",
  });
});
