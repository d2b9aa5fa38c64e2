/*
 * Checks which events are held back, and what is left of those events and steps that are kept.
 */
import type { ErrorEvent } from "@sentry/react-native";
import { beforeBreadcrumbMobile, beforeSendMobile } from "./crashEvents";

const eventOf = (event: Partial<ErrorEvent>): ErrorEvent => ({ type: undefined, ...event });

// The first three are recognised by their text, the next two by the error's code or name, and the
// last as a failure of the server.
test.each([
  ["AbortError: The operation was aborted.", undefined],
  ["The user aborted a request", undefined],
  ["operation was aborted", undefined],
  ["x", { code: "ERR_CANCELED" }],
  ["x", { name: "CancelledError" }],
  ["x", { response: { status: 502 } }],
])("%j with %j does not leave", (message, originalException) => {
  expect(beforeSendMobile(eventOf({ message }), { originalException })).toBeNull();
});

test("an event leaves without what its request, its user and its steps would tell", () => {
  // The message begins like a cancellation, but the pattern wants a colon or the end after
  // "AbortError", so the event is kept.
  const event = eventOf({
    message: "AbortErrors are fine",
    user: { id: 7, email: "mei@example.com", ip_address: "1.2.3.4" },
    request: {
      url: "https://a.example/x?q=1#y",
      headers: { Authorization: "Bearer x", Accept: "*/*" },
      data: "x",
      cookies: { a: "b" },
      query_string: "q=1",
    },
    breadcrumbs: [
      { category: "console", message: "x" },
      { category: "ui.click", message: "Send 'I love Mei'", data: { url: "/a?b=1", label: "x" } },
    ],
    exception: { values: [{ stacktrace: { frames: [{ filename: "a.js", vars: { diary: "x" } }] } }] },
  });
  // The console step is gone, the click shows its category in place of the quoted text, and
  // `label` is dropped because it is not among the listed keys.
  expect(beforeSendMobile(event, {})).toEqual({
    type: undefined,
    message: "AbortErrors are fine",
    tags: { runtime: "mobile" },
    user: { id: "7" },
    request: { url: "https://a.example/x", headers: { Authorization: "[Filtered]", Accept: "*/*" } },
    breadcrumbs: [{ category: "ui.click", message: "ui.click", data: { url: "/a" } }],
    exception: { values: [{ stacktrace: { frames: [{ filename: "a.js" }] } }] },
  });
});

test("a step is copied without secrets; the console's are not kept", () => {
  const step = { category: "api", message: "Bearer abc", data: { accessToken: "abc", method: "GET" } };
  const kept = beforeBreadcrumbMobile(step);
  // Searching the whole serialised copy covers the message and the data at once.
  expect(JSON.stringify(kept)).not.toContain("abc");
  expect(kept?.data?.method).toBe("GET");
  // The step handed in keeps its token: the hook works on a copy.
  expect(step.data.accessToken).toBe("abc");
  expect(beforeBreadcrumbMobile({ category: "console" })).toBeNull();
});
