/*
 * Runs the review starter against a mocked host and a clock that the tests move by hand. Each test
 * opens a fresh starter, presses start once or more, and then reads from the host's mocks what was
 * asked of the server and whether a session opened. Together they cover preloaded cards, failures
 * and retries, the release of new words, runs that end with nothing, and the guard against two
 * starts at once.
 */
import type { ReviewContentTask } from "@/features/words/lexiconTypes";
import { scriptedClock, settled } from "@/platform/scriptedClock";
import type { ReviewHomeOption } from "./homeOptions";
import { createReviewStarter } from "./reviewStarter";

const TASK: ReviewContentTask = { task_id: "5", session_id: "s", total_words: 12 };
const OPTION = {
  lexicon_id: 7,
  code: "travel",
  name: "On the Road",
  color: "#F59E0B",
  isPlatformLexicon: true,
  isPending: false,
  today_due_count: 3,
  today_required_count: 3,
  completed_count: 1,
  unreleased_count: 90,
  daily_new_word_limit: 10,
  new_words_goal: 8,
  new_words_completed: 5,
  remaining_cap: 5,
  task_status: "in_progress",
} as ReviewHomeOption;
/**
 * Waiting with nothing due is the state in which startReviewForOption releases words before it
 * asks for cards.
 */
const WAITING = { ...OPTION, today_due_count: 0, task_status: "waiting_new_words" };

function open() {
  const clock = scriptedClock();
  // By default the cards are still being written and a release brings three words. The cap of -1
  // shows that the starter raises a negative cap to 0.
  const host = {
    startContent: jest.fn(async (_lexiconId: number) => TASK),
    getStatus: jest.fn(async () => ({ status: "processing", articles: [] })),
    releaseWords: jest.fn(async (_lexiconId: number, _count: number) => ({
      releasedCount: 3,
      unreleasedCount: 87,
      remainingCap: -1,
    })),
    nameOf: () => "On the Road",
    open: jest.fn(),
    onNothing: jest.fn(),
    onReleased: jest.fn(),
  };
  return { clock, host, starter: createReviewStarter(host as never, clock) };
}

test("a review begins with the cards that were asked for while the learner looked at the setup", async () => {
  const { clock, host, starter } = open();
  void starter.preloadReviewContent(7);
  await clock.pass(2000);
  const done = { status: "completed", articles: [] };
  // The watcher sleeps 2000 ms between its polls, so the second pass lets it see the finished
  // status before the start.
  host.getStatus.mockResolvedValue(done);
  await clock.pass(2000);
  await starter.startReviewForOption(OPTION);
  expect(host.startContent).toHaveBeenCalledTimes(1);
  expect(host.open).toHaveBeenCalledWith(
    expect.objectContaining({ taskId: "5", lexiconId: 7, dayCompletedBase: 1, preloadedStatus: done }),
  );
  // The next review gets cards of its own.
  await starter.startReviewForOption(OPTION);
  // The end of the first run emptied the preload, so the same wordbook is asked for again.
  expect(host.startContent).toHaveBeenCalledTimes(2);
});

test("cards that could not be written, or a server that is away, fail once: the next press asks anew", async () => {
  const { clock, host, starter } = open();
  host.getStatus.mockResolvedValueOnce({ status: "failed", message: "No ink", articles: [] } as never);
  void starter.preloadReviewContent(7);
  // Lets the first poll run without moving time. It stores the failed status, which the start
  // below then finds.
  await clock.pass(0);
  await expect(starter.startReviewForOption(OPTION)).rejects.toMatchObject({
    stage: "generation_failed",
    cause: { message: "No ink" },
  });
  // The failed run has dropped its preload, so this press reaches startContent again, and now the
  // request itself is refused.
  host.startContent.mockRejectedValueOnce(new Error("away"));
  await expect(starter.startReviewForOption(OPTION)).rejects.toMatchObject({ stage: "request_failed" });
  await starter.startReviewForOption(OPTION);
  expect(host.open).toHaveBeenCalledTimes(1);
});

test("new words come first where nothing is due: what is missing to the day's goal, else as many as a day has", async () => {
  const { host, starter } = open();
  await starter.startReviewForOption(WAITING);
  expect(host.open).toHaveBeenCalledWith(expect.objectContaining({ unreleasedCount: 87, remainingCap: 0 }));
  // The first start asks for 8 - 5 = 3 words. With 8 of 8 completed nothing is missing, so the
  // daily limit of 10 is asked for.
  await starter.releaseAndStartReview({ ...WAITING, new_words_completed: 8 });
  expect(host.releaseWords.mock.calls).toEqual([
    [7, 3],
    [7, 10],
  ]);
});

test("nothing opens where nothing comes", async () => {
  const { host, starter } = open();
  host.releaseWords.mockResolvedValue({ releasedCount: 0, unreleasedCount: 0, remainingCap: 0 });
  await starter.releaseAndStartReview(WAITING);
  expect(host.startContent).not.toHaveBeenCalled();
  // Cards without words lead the second run to a release, as 90 words are unreleased, but that
  // brings none either. In the third run nothing is unreleased and the goal of 5 is met by 5, so
  // no release is tried.
  host.startContent.mockResolvedValue({ ...TASK, total_words: 0 });
  await starter.startReviewForOption(OPTION);
  expect(host.releaseWords).toHaveBeenCalledTimes(2);
  await starter.startReviewForOption({ ...OPTION, unreleased_count: 0, new_words_goal: 5 });
  expect(host.releaseWords).toHaveBeenCalledTimes(2);
  expect(host.onNothing).toHaveBeenCalledTimes(3);
  expect(host.open).not.toHaveBeenCalled();
});

test("one start runs at a time, whatever it is for, and a home that is gone asks no more", async () => {
  const { clock, host, starter } = open();
  const first = starter.startReviewForOption(OPTION);
  // The first start has set its flag before its first wait, so this one returns at once although
  // it is for another wordbook.
  await starter.startReviewForOption({ ...OPTION, lexicon_id: 8 });
  await first;
  expect(host.open).toHaveBeenCalledTimes(1);

  void starter.preloadReviewContent(9);
  await settled();
  starter.stop();
  // Ten seconds would hold five poll intervals; after stop the count must not move.
  const asked = host.getStatus.mock.calls.length;
  await clock.pass(10_000);
  expect(host.getStatus).toHaveBeenCalledTimes(asked);
});
