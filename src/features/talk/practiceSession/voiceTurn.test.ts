/*
 * Plays spoken turns through a scripted chat, where microphone, recogniser, server and clock do
 * what the test tells them. One test follows a good turn from press to finished round. A table
 * then lists mishaps, and a shared body checks what the learner sees, what the server was asked
 * and what was reported, before it makes a normal turn to prove that nothing was left behind. The
 * last test covers sound recorded while a token is still being fetched.
 */
import { settled } from "@/platform/scriptedClock";
import { scriptedChat } from "./scriptedChat";

type Chat = Awaited<ReturnType<typeof scriptedChat>>;

/**
 * One whole press with sound in it, up to the release. It stops before any recognition result, so
 * each caller decides how the recogniser answers, if at all.
 */
async function talk(chat: Chat) {
  await chat.startPractice();
  await settled();
  chat.microphone.hears();
  await chat.stopPractice();
  await settled();
}

/** What the server was asked since the chat began. */
const asked = ({ news }: Chat) => news.filter((one) => /^(says|speaks|chooses|end)/.test(one));

test("a spoken turn: the words appear, the reply waits for its voice, and both end up in the list", async () => {
  const chat = await scriptedChat();
  await chat.startPractice();
  expect(chat.state()).toMatchObject({ isPracticeActive: true, isRecording: true, stage: "LISTENING" });
  chat.recogniser.hears("Good");
  expect(chat.state()).toMatchObject({ showLiveTurn: true, currentUserText: "Good" });
  chat.microphone.hears();
  await chat.stopPractice();
  expect(chat.state()).toMatchObject({ isVoiceTurnProcessing: true, stage: "STREAMING_STT" });

  chat.recogniser.understands("Good morning");
  await settled();
  expect(chat.state()).toMatchObject({ isVoiceTurnProcessing: false, currentUserText: "Good morning" });
  // The text is held back until its voice begins: time has to pass on the scripted clock before
  // the reply shows.
  await chat.clock.pass(100);
  expect(chat.state()).toMatchObject({ isTtsPlaying: true, currentAiText: "Hello there" });
  await chat.clock.pass(500);
  expect(chat.state()).toMatchObject({ showLiveTurn: false, stage: "", isTtsPlaying: false });
  // The slice leaves out the round at the head of the list, so exactly one round may have been
  // added by this turn.
  expect(chat.state().rounds.slice(1)).toMatchObject([
    { id: 42, userText: "Good morning", aiText: "Hello there", audioFrames: [{ seq: 1 }, { seq: 2 }] },
  ]);
  expect(asked(chat)).toEqual(["says Good morning"]);
});

/** Each ends without help, and the next press works. */
const mishaps: [
  string,
  (chat: Chat) => Promise<void>,
  { error?: string; asked?: string[]; reports?: string[] },
][] = [
  [
    "the microphone is refused",
    async (chat) => {
      chat.microphone.isAllowed = false;
      await talk(chat);
      chat.microphone.isAllowed = true;
    },
    { error: "mic_denied" },
  ],
  [
    "the microphone is refused to somebody who talks over the tutor",
    async (chat) => {
      // The answer to the typed question stays open until breakOff is called, which puts the
      // interruption in the middle of a reply.
      let breakOff = () => {};
      chat.server.answers = () => new Promise((resolve) => (breakOff = resolve));
      chat.setTextDraft("Is it far?");
      void chat.sendText();
      await settled();
      // The live slot is kept for the press that is about to come. When the microphone is then
      // refused, startPractice itself has to clear it, and that is checked at once, before the
      // shared body runs.
      chat.interruptResponse({ preserveLiveSlot: true });
      breakOff();
      chat.microphone.isAllowed = false;
      await chat.startPractice();
      expect(chat.state()).toMatchObject({ showLiveTurn: false, textSending: false, stage: "" });
      chat.microphone.isAllowed = true;
    },
    { error: "mic_denied", asked: ["says Is it far?"] },
  ],
  [
    "the microphone does not start",
    async (chat) => {
      chat.microphone.starts = () => Promise.reject(new Error("no device"));
      await talk(chat);
      chat.microphone.starts = async () => 16_000;
    },
    { error: "generic", reports: ["VOICE_PRACTICE_START_FAILED"] },
  ],
  [
    "the microphone gives nothing",
    async (chat) => {
      await chat.startPractice();
      // The failure ends the press by itself. The release that follows finds no held press and
      // does nothing, so there is one report and not two.
      chat.microphone.fails("silent");
      await chat.stopPractice();
    },
    { error: "generic", reports: ["VOICE_PRACTICE_CAPTURE_FAILED"] },
  ],
  [
    "the microphone is taken away",
    async (chat) => {
      await chat.startPractice();
      chat.microphone.hears();
      // A call takes the audio over in the middle of the press. This kind of preemption ends the
      // turn quietly: no error, no request, no report.
      const call = await chat.audio.acquire("call-duplex", {
        actor: "call",
        onPreempt() {},
        quiesce: async () => {},
      });
      await settled();
      await chat.stopPractice();
      // The call has to give the audio back, or the closing turn of the shared body would have no
      // microphone.
      await chat.audio.release(call);
    },
    {},
  ],
  [
    "no token is to be had",
    async (chat) => {
      const { token } = chat.backend;
      chat.backend.token = () => Promise.reject(new Error("Network Error"));
      await talk(chat);
      chat.backend.token = token;
    },
    { error: "generic", reports: ["VOICE_PRACTICE_START_FAILED"] },
  ],
  [
    "the button is released before the token comes",
    async (chat) => {
      const { token } = chat.backend;
      let come = () => {};
      // The token waits for come, so the recogniser has not been called at the release. The
      // recorded sound has voice in it and is uploaded directly. When the token arrives
      // afterwards, the press is no longer held and must not be sent again.
      chat.backend.token = () => new Promise((resolve) => (come = () => resolve(token())));
      void chat.startPractice();
      await settled();
      chat.microphone.hears();
      await chat.stopPractice();
      come();
      await settled();
    },
    { asked: ["speaks"] },
  ],
  [
    "a touch too short for a word",
    async (chat) => {
      // With a token that never comes, the recogniser is not called, and the turn depends on
      // voiced time alone. This touch has too little of it, so nothing is sent.
      chat.backend.token = () => new Promise(() => {});
      void chat.startPractice();
      await settled();
      chat.microphone.hears(50);
      await chat.stopPractice();
      // Another learning space means another token scope. The next press therefore asks anew and
      // does not join the request that never ends.
      chat.setOptions({ learningSpaceId: 4 });
      chat.backend.token = async () => ({ token: "vt", sessionId: "", personaKey: "", expiresAt: 0 });
    },
    {},
  ],
  [
    "the recogniser cannot be reached",
    async (chat) => {
      chat.recogniser.connects = () => Promise.reject(new Error("refused"));
      await talk(chat);
    },
    { asked: ["speaks"], reports: ["VOICE_STT_CONNECT_FAILED"] },
  ],
  [
    "the recogniser never answers",
    async (chat) => {
      await talk(chat);
      // The two waits add up to 2500 + 1500 = 4000 ms. At 3999 nothing may be sent, and the next
      // millisecond brings the upload.
      await chat.clock.pass(3999);
      expect(asked(chat)).toEqual([]);
      await chat.clock.pass(1);
    },
    { asked: ["speaks"] },
  ],
  [
    "the recogniser fails while the learner talks",
    async (chat) => {
      await chat.startPractice();
      // While the button is down the failure only switches recognition off. The upload follows at
      // the release, when the sound is complete.
      chat.recogniser.fails();
      chat.microphone.hears();
      await chat.stopPractice();
    },
    { asked: ["speaks"] },
  ],
  [
    "the recogniser answers while the learner talks on",
    async (chat) => {
      await chat.startPractice();
      // The text is sent while the button is still down, so the release must not send the same
      // words again as sound.
      chat.recogniser.understands("Good morning");
      chat.microphone.hears();
      await chat.stopPractice();
    },
    { asked: ["says Good morning"] },
  ],
  [
    "the recogniser fails afterwards",
    async (chat) => {
      await talk(chat);
      // The failure already sends the sound. The text that arrives after it belongs to a turn that
      // is taken and must be ignored.
      chat.recogniser.fails();
      chat.recogniser.understands("too late");
    },
    { asked: ["speaks"] },
  ],
  [
    "the recogniser fails as the button goes up, and nothing was said",
    async (chat) => {
      await chat.startPractice();
      // The release is not awaited, so the error arrives while the microphone is still closing.
      // With no bytes recorded, neither the error nor the release may upload.
      const stopping = chat.stopPractice();
      chat.recogniser.fails();
      await stopping;
    },
    {},
  ],
  [
    "the recogniser is busy",
    async (chat) => {
      await chat.startPractice();
      // A full recogniser is the one recogniser failure here that does not fall back to uploading
      // sound: the learner is told that the service is busy.
      chat.recogniser.fails("AT_CAPACITY");
      await chat.stopPractice();
    },
    { error: "service_busy", reports: ["VOICE_PRACTICE_STT_CAPACITY"] },
  ],
  [
    "nothing can be understood",
    async (chat) => {
      await talk(chat);
      // The text is blank once trimmed, and the button is up, so the turn ends without a request
      // or an error.
      chat.recogniser.understands(" ");
    },
    {},
  ],
  [
    "there is no network for the turn",
    async (chat) => {
      chat.server.answers = () => Promise.reject(new TypeError("Failed to fetch"));
      await talk(chat);
      chat.recogniser.understands("Good morning");
    },
    { error: "generic", asked: ["says Good morning"], reports: ["VOICE_PRACTICE_STT_TURN_FAILED"] },
  ],
  [
    "the server never answers",
    async (chat) => {
      chat.server.answers = () => new Promise(() => {});
      await talk(chat);
      chat.recogniser.understands("Good morning");
      await chat.clock.pass(30_000);
    },
    { error: "generic", asked: ["says Good morning"], reports: ["VOICE_PRACTICE_STT_TURN_FAILED"] },
  ],
  [
    "the server opens no session",
    async (chat) => {
      const { createSession } = chat.server;
      chat.server.createSession = () => new Promise(() => {});
      // Ending the running session forces the next turn to open one. That never succeeds, so the
      // only request seen is the end, and no text goes out.
      await chat.endSession();
      await talk(chat);
      chat.recogniser.understands("Good morning");
      await chat.clock.pass(15_000);
      chat.server.createSession = createSession;
    },
    {
      error: "generic",
      asked: ["end"],
      reports: ["VOICE_PRACTICE_SESSION_FAILED", "VOICE_PRACTICE_STT_TURN_FAILED"],
    },
  ],
  [
    "the answer breaks off",
    async (chat) => {
      // The answer finishes without a single message, which has to count as a failed turn and not
      // as an empty reply.
      chat.server.answers = async () => {};
      await talk(chat);
      chat.recogniser.understands("Good morning");
    },
    { error: "generic", asked: ["says Good morning"], reports: ["VOICE_PRACTICE_STT_TURN_FAILED"] },
  ],
  [
    "another device takes the conversation over",
    async (chat) => {
      chat.server.answers = async () =>
        chat.server.says("error", { code: "SESSION_REPLACED", message: "replaced" });
      await talk(chat);
      chat.recogniser.understands("Good morning");
    },
    { error: "session_replaced", asked: ["says Good morning"] },
  ],
  [
    "the learner leaves while they talk",
    async (chat) => {
      await chat.startPractice();
      chat.microphone.hears();
      await chat.endSession();
      chat.recogniser.understands("Good morning");
      // The press was dropped on leaving, so neither the late text nor this release may reach the
      // server.
      await chat.stopPractice();
    },
    { asked: ["end"] },
  ],
  [
    "the learner leaves while they are recognised",
    async (chat) => {
      await talk(chat);
      await chat.endSession();
      // Well past the 4000 ms of waiting: a watchdog still running after the departure would show
      // up as an upload.
      await chat.clock.pass(10_000);
    },
    { asked: ["end"] },
  ],
];

// Runs a mishap, compares its outcome, then makes a normal turn in the same chat. Fields left out
// of the table mean no error, no request and no report, and the lists are compared whole, so an
// extra entry fails the case too.
test.each(mishaps)("%s", async (_case, happens, expected) => {
  const chat = await scriptedChat();
  await happens(chat);
  await settled();
  const { error: errorKind, asked: sent = [], reports = [] } = expected;
  expect({ errorKind: chat.state().errorKind, sent: asked(chat), reports: chat.reports }).toEqual({
    errorKind,
    sent,
    reports,
  });
  // Longer than the longest wait in the table, 30 seconds, so a timer left over from the mishap
  // would fire before the next press.
  await chat.clock.pass(60_000);
  expect(chat.state()).toMatchObject({ isPracticeActive: false, isRecording: false });

  chat.recogniser.connects = async () => {};
  chat.server.answers = async () => chat.replies();
  // Recogniser and server are mended just above for all cases; whatever else a case broke, it has
  // put right itself.
  await talk(chat);
  // Nothing of before is understood with it.
  expect(chat.recogniser.unanswered).toBe(10);
  chat.recogniser.understands("Again");
  await chat.clock.pass(1000);
  expect(chat.state()).toMatchObject({
    showLiveTurn: false,
    isVoiceTurnProcessing: false,
    error: "",
    stage: "",
  });
  expect(chat.state().rounds.at(-1)).toMatchObject({ userText: "Again", aiText: "Hello there" });
});

test("what is said while a new token is on its way waits for the new connection", async () => {
  const chat = await scriptedChat();
  await talk(chat);
  chat.recogniser.understands("Good morning");
  // Ten minutes make the first token too old, so the next press has to fetch one and cannot go on
  // with the former connection.
  await chat.clock.pass(600_000);
  let come = () => {};
  chat.backend.token = () =>
    new Promise((resolve) => {
      come = () => resolve({ token: "new", sessionId: "", personaKey: "", expiresAt: 0 });
    });
  void chat.startPractice();
  await settled();
  // Sound arrives before the token. It has to be kept and go out over the connection made with the
  // new token, as the amount below shows.
  chat.microphone.hears();
  come();
  await settled();
  expect(chat.recogniser).toMatchObject({ token: "new", unanswered: 10 });
});
