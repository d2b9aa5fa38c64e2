import {
  avatarAssetAckScript,
  avatarAssetStateMatches,
  avatarAssetStorageKey,
  avatarEmbedScript,
  parseAvatarEmbedEvent,
} from "./avatarPage";

const state = { type: "assetState", requestId: "r-1", json: "{}" };

test.each<[string, object | string, object | undefined]>([
  ["extra fields", { type: "ready", more: 1 }, { type: "ready" }],
  ["a known status", { type: "status", status: "failed" }, { type: "status", status: "failed" }],
  ["an unknown status", { type: "status", status: "playing" }, undefined],
  ["no JSON", "ready", undefined],
  [
    "a long diagnostic",
    { type: "diagnostic", message: "x".repeat(500) },
    { type: "diagnostic", message: "x".repeat(300) },
  ],
  ["a state to keep", state, state],
  ["a request with a blank", { ...state, requestId: "r 1" }, undefined],
  ["a long request", { ...state, requestId: "r".repeat(101) }, undefined],
  ["a state that is too long", { ...state, json: "x".repeat(131_073) }, undefined],
  ["a state that is no text", { ...state, json: {} }, undefined],
])("the page posts %s", (_name, message, expected) => {
  const text = typeof message === "string" ? message : JSON.stringify(message);
  expect(parseAvatarEmbedEvent(text)).toEqual(expected);
});

test("a page goes on only from a state of its own tutor, version and channel", () => {
  const own = { schemaVersion: 1, runtimeVersion: 1, personaId: "kai", channel: "test", more: "x" };
  const matches = (change: object) =>
    avatarAssetStateMatches(JSON.stringify({ ...own, ...change }), " Kai ", "test");
  expect(matches({})).toBe(true);
  const others = [
    { schemaVersion: "1" },
    { runtimeVersion: 2 },
    { personaId: "jasmine" },
    { channel: "production" },
  ];
  expect(others.filter(matches)).toEqual([]);
  expect(matches({ more: "x".repeat(131_072) })).toBe(false);
  expect(avatarAssetStorageKey(" Kai ", "test")).toBe("qx:avatar-assets:v1:test:kai");
});

test("scripts call the page only where it can be called", () => {
  expect(avatarEmbedScript([{ t: "reset" }])).toBe(
    'window.__qxAvatar&&window.__qxAvatar([{"t":"reset"}]);true;',
  );
  expect(avatarAssetAckScript("r-1", false)).toBe(
    'window.__qxAvatarAssetAck&&window.__qxAvatarAssetAck("r-1",false);true;',
  );
});
