/*
 * Checks what a page that joins late gets from the hub's snapshot, and what listeners are handed
 * as it happens. Each test drives one fresh hub through publishing and then compares the two
 * views, which differ on purpose: listeners get each batch whole, the snapshot only what still
 * matters.
 */
import type { AvatarCommand } from "@/voice/avatarCommand";
import { AvatarFeedHub } from "./avatarFeedHub";

const word = (text: string): AvatarCommand => ({ t: "word", offsetMs: 0, durationMs: 1, text });
const performance = (text: string): AvatarCommand => ({
  t: "performance",
  identity: "a",
  performance: [],
  text,
});
const lipSync: AvatarCommand = { t: "lipSync", config: { version: 1, input: "visemes" } };

test("a page that begins in the middle of a turn learns of all that still counts", () => {
  const hub = new AvatarFeedHub();
  const heard: (readonly AvatarCommand[])[] = [];
  hub.subscribe((commands) => heard.push(commands));
  hub.publish([word("nobody listens")]);
  // The batch before this came while the hub was off, so it is neither kept nor passed on.
  hub.setEnabled(true);
  hub.publish([]);
  expect(hub.snapshot()).toEqual([{ t: "reset" }]);

  hub.publish([lipSync, word("before")]);
  const turn: AvatarCommand[] = [
    { t: "reset" },
    performance("I"),
    word("I"),
    performance("I see"),
    { t: "clock", playedMs: 5, playing: true },
    word("see"),
  ];
  hub.publish(turn);
  // The reset drops "before" but spares the lip sync setting; the newer performance replaces "I",
  // and the clock is not kept.
  expect(hub.snapshot()).toEqual([{ t: "reset" }, lipSync, word("I"), performance("I see"), word("see")]);
  expect(heard).toEqual([[lipSync, word("before")], turn]);

  hub.setEnabled(false);
  expect(hub.snapshot()).toEqual([{ t: "reset" }]);
});

test("an endless turn is passed on, but not kept without end", () => {
  const hub = new AvatarFeedHub();
  hub.setEnabled(true);
  let heard = 0;
  hub.subscribe(({ length }) => {
    heard += length;
  });
  // That makes 4006 commands, of which the first 4000 are kept.
  hub.publish([performance("first"), ...Array.from({ length: 4005 }, () => word("and"))]);
  hub.publish([performance("too late")]);
  // The 4000 kept commands and the leading reset. The late performance is turned away before it
  // could push out the first one.
  expect(hub.snapshot()).toHaveLength(4001);
  expect(hub.snapshot()[1]).toEqual(performance("first"));
  expect(heard).toBe(4007);
});
