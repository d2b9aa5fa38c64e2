/*
 * Tests when the chat follower scrolls to the end, counts unread rounds or loads older ones.
 * openChat builds a follower on a scripted clock and records its effects instead of moving a real
 * list. The tests feed it rounds, scroll positions and size changes, let time pass and compare
 * what was recorded.
 */
import type { Round } from "@/features/talk/conversation/round";
import { scriptedClock } from "@/platform/scriptedClock";
import { createChatFollower } from "./chatFollower";

/**
 * Each call makes new objects, so a round passed again is the same by its id, not by identity.
 */
const rounds = (...ids: number[]): Round[] =>
  ids.map((id) => ({ id, userText: "", aiText: `reply ${id}`, turn: id }));

function openChat() {
  const clock = scriptedClock();
  const scrolls: string[] = [];
  const chat = { unread: 0, loads: 0 };
  const follower = createChatFollower({
    scrollToEnd: (animated) => scrolls.push(animated ? "glides" : "jumps"),
    nextFrame: (work) => clock.after(16, work),
    after: clock.after,
    loadOlder: () => {
      chat.loads += 1;
    },
    showUnread: (count) => {
      chat.unread = count;
    },
    log() {},
  });
  // With 2000 of content and 600 in view, the end of the list is at offset 1400.
  const scrollTo = (offset: number) =>
    follower.scrolled({ offset, contentHeight: 2000, layoutHeight: 600 }, true);
  // Lets 50 ms pass, enough for several frames of 16 ms, and empties the record, so each check
  // sees just the scrolls since the last one.
  const settle = async () => {
    await clock.pass(50);
    return scrolls.splice(0);
  };
  return { follower, chat, scrollTo, settle };
}

test("what comes is counted while one reads further up, and followed otherwise", async () => {
  const { follower, chat, scrollTo, settle } = openChat();
  follower.roundsChanged(rounds(1, 2));
  follower.contentResized();
  expect(await settle()).toEqual(["jumps", "jumps"]);

  scrollTo(1400);
  follower.roundsChanged(rounds(1, 2, 3));
  expect(await settle()).toEqual(["glides", "jumps"]);
  // The same round with more text.
  follower.roundsChanged(rounds(1, 2, 3));
  expect(await settle()).toEqual([]);

  scrollTo(900);
  follower.roundsChanged(rounds(1, 2, 3, 4));
  follower.roundsChanged(rounds(1, 2, 3, 4, 5));
  follower.contentResized();
  // Rounds 4 and 5 came at offset 900, 500 above the end: both are counted and nothing scrolls.
  expect([chat.unread, await settle()]).toEqual([2, []]);
  // 1400 - 1330 leaves 70 to the end, which is near enough to clear the count.
  scrollTo(1330);
  expect(chat.unread).toBe(0);
});

test("a live turn is followed, and does not pull back who has scrolled away meanwhile", async () => {
  const { follower, scrollTo, settle } = openChat();
  follower.roundsChanged(rounds(1));
  await settle();
  follower.liveTurnShown(true);
  expect(await settle()).toEqual(["jumps", "jumps"]);
  scrollTo(1400);
  // Moves 900 away from the end while the live turn is still shown, so its leaving must not
  // scroll.
  scrollTo(500);
  follower.liveTurnShown(false);
  expect(await settle()).toEqual([]);
});

test.each([
  ["a board that takes room from the list", { offset: 1400, contentHeight: 2000, layoutHeight: 300 }],
  ["one that does while older rounds leave", { offset: 1300, contentHeight: 1900, layoutHeight: 300 }],
])("%s hides no new round", async (_case, metrics) => {
  const { follower, scrollTo, settle } = openChat();
  follower.roundsChanged(rounds(1));
  scrollTo(1400);
  await settle();
  // Both cases leave 300 below the view, 2000 - 300 - 1400 and 1900 - 300 - 1300, though the
  // learner has not scrolled up. The follower must still go to the end.
  follower.scrolled(metrics, true);
  follower.contentResized();
  expect(await settle()).toEqual(["jumps", "jumps"]);
});

test("older rounds load once when the top comes near", () => {
  const { chat, scrollTo } = openChat();
  // 79 and 40 belong to one approach to the top, 90 ends it and 10 begins another: two loads from
  // five events.
  for (const offset of [500, 79, 40, 90, 10]) scrollTo(offset);
  expect(chat.loads).toBe(2);
});
