/*
 * Tests the stored channel choice over a fake key-value store. Each test loads the module anew, so
 * the value it holds in memory doesn't leak from one test into the next.
 */
import { act, renderHook, waitFor } from "@testing-library/react-native";
import * as React from "react";

/** Each time as in a new run of the app, over what the last one has kept. */
function startApp(stored: string | null) {
  // The fake store and the test share this object, so a test can look at the text and the number
  // of writes afterwards.
  const kept = { text: stored, writes: 0 };
  let use = {} as typeof import("./channelPreference");
  jest.isolateModules(() => {
    jest.doMock("@/platform/storage/keyValueStore", () => ({
      keyValueStore: {
        getItem: async () => kept.text,
        setItem: async (_key: string, text: string) => {
          kept.text = text;
          kept.writes += 1;
        },
      },
    }));
    // The one that draws, not a second copy.
    jest.doMock("react", () => React);
    // Must come after the doMock calls, which aren't hoisted; loaded earlier, the module would get
    // the real store.
    use = require("./channelPreference");
  });
  return { kept, ...use };
}

test.each([
  [null, "chat"],
  ["call", "call"],
  ["letter", "chat"],
])("after %j was kept, one talks by %s", async (stored, channel) => {
  const { useVoiceChannelPref } = startApp(stored);
  const { result } = renderHook(() => useVoiceChannelPref());
  // The store answers asynchronously, so the first render has the default whatever was kept.
  expect(result.current).toMatchObject({ channel: "chat", hydrated: false });
  await waitFor(() => expect(result.current).toMatchObject({ channel, hydrated: true }));
});

test("a choice counts at once, before what was kept, and is written once", async () => {
  const { useVoiceChannelPref, kept } = startApp("chat");
  const { result } = renderHook(() => useVoiceChannelPref());
  act(() => result.current.selectChannel("call"));
  act(() => result.current.selectChannel("call"));
  expect(result.current.channel).toBe("call");
  await waitFor(() => expect(result.current.hydrated).toBe(true));
  expect(result.current.channel).toBe("call");
  // The second "call" equals the current choice, so setVoiceChannelPref doesn't pass it on and one
  // write remains.
  expect(kept).toEqual({ text: "call", writes: 1 });
});
