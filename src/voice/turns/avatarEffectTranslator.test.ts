/*
 * Checks which commands the figure gets for lists of turn effects, first with effects made by
 * hand, then with what a real TurnMachine returns. The hand-made lists go through one translator
 * in turn, so a result depends on which turn the lists before it left behind. Changing their order
 * changes the expected commands.
 */
import { AvatarEffectTranslator } from "./avatarEffectTranslator";
import { TurnMachine } from "./turnMachine";
import { INITIAL_STATE } from "./turnRecord";
import type { TurnEffect } from "./turnTypes";

const reset = { t: "reset" };
const audioReset: TurnEffect = { type: "audioReset" };
const turn = (turnId: string): TurnEffect => ({ type: "state", state: { ...INITIAL_STATE, turnId } });
const word = (ids = {}): TurnEffect => ({
  type: "boundary",
  kind: "word",
  offsetMs: 10,
  durationMs: 20,
  text: "Hi",
  visemeId: 0,
  turnId: "",
  streamId: "",
  ...ids,
});
const spoken = { t: "word", offsetMs: 10, durationMs: 20, text: "Hi" };

test("the figure forgets a turn when the next one begins, and only then", () => {
  const translator = new AvatarEffectTranslator();
  // A state without an audioReset before it gives nothing, and a word without ids passes with no
  // reset. Stream "a" is new at its first word, so the reset comes once and the second word of
  // that stream adds none.
  const lists: [TurnEffect[], unknown[]][] = [
    [[audioReset, turn("1")], [reset]],
    [[audioReset, turn("1")], []],
    [[turn("2")], []],
    [[word()], [spoken]],
    [
      [word({ streamId: "a", estimated: false }), word({ streamId: "a", sentenceEnd: true })],
      [reset, { ...spoken, estimated: false }, { ...spoken, sentenceEnd: true }],
    ],
    [[turn("1"), audioReset], [reset]],
    [[{ type: "audioInterruptStop" }], [reset]],
    [[{ type: "botReady", data: {} }], [reset]],
    [[{ type: "botReady", data: { lipSync: "as sent" } }], [reset, { t: "lipSync", config: "as sent" }]],
    [
      [{ type: "performance", performance: ["wave"], text: "Hi", turnId: "1", streamId: "" }],
      [reset, { t: "performance", identity: "1", performance: ["wave"], text: "Hi" }],
    ],
  ];
  expect(lists.map(([effects]) => translator.translate(effects))).toEqual(
    lists.map(([, commands]) => commands),
  );
});

test("a reply without sound resets the figure at its end", () => {
  // No sound came, so audioReset is the last effect, with no state after it to name a next turn.
  const data = { t: "turn-complete", d: { aiText: "Hello" } };
  const effects = new TurnMachine().ingest({ label: "", type: "server-message", data });
  expect(new AvatarEffectTranslator().translate(effects)).toEqual([reset]);
});
