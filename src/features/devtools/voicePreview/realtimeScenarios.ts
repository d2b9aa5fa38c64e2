/*
 * Lists the previews of a voice call: its phases, the ways it ends or fails, and the boards shown
 * on the projector. The session states build on one another, from a live turn to thinking to
 * speaking, so a change to an early one reaches those after it. Scenarios give only what differs
 * from an ordinary connected call, and endings come as a timed step so that the call is seen
 * running first. The target is added in scenarios.ts.
 */
import type { RealtimeSessionState } from "@/features/talk/call/session/callHandle";
import {
  BOARD_LONG,
  BOARD_QUIZ_MULTI,
  BOARD_QUIZ_RIGHT_MULTI,
  BOARD_QUIZ_SINGLE,
  BOARD_QUIZ_WRONG,
  BOARD_TEXT,
  BOARD_VOCAB,
} from "./boardFixtures";
import {
  PREVIEW_CALL_LIVE_AI_TEXT,
  PREVIEW_CALL_LIVE_USER_TEXT,
  PREVIEW_CALL_LONG_AI_TEXT,
  PREVIEW_CALL_ROUNDS,
  previewCallRound,
} from "./callFixtures";
import { PLAN_IN_PROGRESS } from "./planFixtures";
import type { RealtimePreviewScenario, VoicePreviewStep } from "./scenario";

type Described = Omit<RealtimePreviewScenario, "target">;
type Session = Partial<RealtimeSessionState>;

/**
 * The base of the three states below.
 */
const liveTurn: Session = { showLiveTurn: true, liveTurnId: "preview-call-turn-4" };
/**
 * While the user is still speaking, the words are in `transcript`; once the turn is complete,
 * `thinking` has them in `currentUserText`.
 */
const hearing: Session = { ...liveTurn, isUserStreaming: true, transcript: PREVIEW_CALL_LIVE_USER_TEXT };
const thinking: Session = { ...liveTurn, currentUserText: PREVIEW_CALL_LIVE_USER_TEXT, stage: "PROCESSING" };
/**
 * Keeps the user's sentence from `thinking`. `stage` has to come after the spread, or it would
 * stay "PROCESSING".
 */
const speaking: Session = {
  ...thinking,
  currentAiText: PREVIEW_CALL_LIVE_AI_TEXT,
  isTtsPlaying: true,
  stage: "SPEAKING",
};

/**
 * A whole timeline of one step. At 800 ms it ends the call and stops the recording, then adds the
 * cause: an end reason for a normal hang-up, or an error. `how` is spread last, so it could
 * override the two flags as well.
 */
const ending = (how: Session): VoicePreviewStep<RealtimeSessionState>[] => [
  { atMs: 800, patch: { inCall: false, isRecording: false, ...how } },
];

/**
 * `realtime.waiting` changes nothing and so shows the ordinary call. Connecting and the microphone
 * error empty `rounds`, because no talk has taken place. When the user breaks in, the new words go
 * into `pendingUserTranscript`, so the sentence already being answered stays on screen.
 * `idleCountdownFrom` is a number of seconds on the scenario itself, not part of the session. The
 * tip preview keeps the first round and adds a second with no answer, only a tip. An unstable
 * connection leaves the call running, whereas the denied microphone has it ended from the start.
 */
export const CALL_SCENARIOS: Described[] = [
  {
    id: "realtime.connecting",
    title: "拨号中",
    description: "正在拨给老师，还没接通。",
    session: { isConnecting: true, callConnected: false, stage: "CONNECTING", rounds: [] },
  },
  { id: "realtime.waiting", title: "待命 · 该你说了", description: "已经接通，老师问完了，等你开口。" },
  {
    id: "realtime.hearing",
    title: "用户说话中",
    description: "你正在说话，声波和字幕跟着动。",
    session: hearing,
  },
  { id: "realtime.thinking", title: "AI 思考中", description: "你说完了，老师还没出声。", session: thinking },
  {
    id: "realtime.tool",
    title: "AI 调用工具中",
    description: "老师正在更新小黑板，状态里写着在忙什么。",
    session: { ...thinking, toolActionKey: "voice_tool_action_blackboard_set" },
  },
  {
    id: "realtime.speaking",
    title: "AI 说话中",
    description: "老师正在回答，字幕跟着声音走。",
    session: speaking,
  },
  {
    id: "realtime.speakingLong",
    title: "AI 说话中 · 长段落",
    description: "一口气说了六句，字幕区放不下，要滚动。",
    session: {
      ...speaking,
      currentUserText: "How can I sound more natural?",
      currentAiText: PREVIEW_CALL_LONG_AI_TEXT,
    },
  },
  {
    id: "realtime.bargeIn",
    title: "AI 说话时用户插话",
    description: "老师还没说完，你插了一句，两边的话都留在屏上。",
    session: { ...speaking, pendingUserTranscript: "Oh wait, I mean" },
  },
  {
    id: "realtime.ptt",
    title: "按住说话模式 · 未按",
    description: "中央键等着被按住，松开时不收音。",
    session: { interruptMode: "ptt" },
  },
  {
    id: "realtime.pttPressed",
    title: "按住说话模式 · 按住中",
    description: "中央键按住不放，正在收音。",
    session: { ...hearing, interruptMode: "ptt", pttPressed: true },
  },
  {
    id: "realtime.idleCountdown",
    title: "空闲挂断倒计时",
    description: "很久没人出声，从 20 秒开始倒数，数完从头再来。",
    idleCountdownFrom: 20,
  },
  {
    id: "realtime.subtitleTips",
    title: "字幕系统提示",
    description: "你还想聊，字幕里来的却是一条系统提示。",
    session: {
      rounds: [
        ...PREVIEW_CALL_ROUNDS.slice(0, 1),
        previewCallRound(2, "Can we keep going?", "", "COOLDOWN_100"),
      ],
    },
  },
  {
    id: "realtime.hangupTutor",
    title: "对方挂断",
    description: "刚接通不到一秒，老师就挂断了。",
    timeline: ending({ lastEndReason: "tutor_hangup" }),
  },
  {
    id: "realtime.hangupIdle",
    title: "空闲超时挂断",
    description: "太久没人说话，通话自动结束。",
    timeline: ending({ lastEndReason: "idle_timeout" }),
  },
  {
    id: "realtime.hangupAudio",
    title: "音频故障挂断",
    description: "声音出了故障，通话中断。",
    timeline: ending({ error: "audio failed", errorKind: "audio_failed" }),
  },
  {
    id: "realtime.errorMic",
    title: "错误 · 麦克风权限关闭",
    description: "麦克风权限关着，电话打不出去。",
    session: {
      inCall: false,
      callConnected: false,
      isRecording: false,
      rounds: [],
      error: "mic denied",
      errorKind: "mic_denied",
    },
  },
  {
    id: "realtime.errorUnstable",
    title: "错误 · 连接不稳定",
    description: "人还在通话里，连接不稳的提示已经出现。",
    session: { error: "session unstable", errorKind: "session_unstable" },
  },
];

/**
 * These previews use the ordinary call unless they say otherwise; the long board adds a speaking
 * tutor, so that scrolling can be tried while subtitles run. With a plan, the plan takes the first
 * page, so three slides make four pages. The open quizzes can be answered on the spot: "A" on the
 * single-choice one is judged wrong, as the test shows. The other two quizzes begin with their
 * answers already revealed, one wrong and one right.
 */
export const PROJECTOR_SCENARIOS: Described[] = [
  {
    id: "projector.text",
    title: "单页文字板书",
    description: "幕布上只有一页字：怎么礼貌地点单。",
    board: { slides: [BOARD_TEXT] },
  },
  {
    id: "projector.long",
    title: "长板书 · 页内滚动",
    description: "板书比幕布长，要在页内滚动；老师同时在说话。",
    board: { slides: [BOARD_LONG] },
    session: speaking,
  },
  {
    id: "projector.multi",
    title: "多页板书 + 计划页",
    description: "第一页是计划，后面三页板书，左右滑动翻看。",
    board: { slides: [BOARD_TEXT, BOARD_VOCAB, BOARD_LONG] },
    plan: PLAN_IN_PROGRESS,
  },
  {
    id: "projector.newSlide",
    title: "新板书到达 · 自动翻页",
    description: "1.5 秒后老师新写一页，幕布自动翻过去。",
    board: { slides: [BOARD_TEXT] },
    timeline: [{ atMs: 1500, pushBoard: BOARD_VOCAB }],
  },
  {
    id: "projector.retract",
    title: "模型收板 · 自动灭灯",
    description: "两秒后老师收起板书，投影仪跟着熄灯。",
    board: { slides: [BOARD_TEXT, BOARD_VOCAB] },
    timeline: [{ atMs: 2000, retractBoard: true }],
  },
  {
    id: "projector.quizSingle",
    title: "单选题 · 待作答",
    description: "三个选项里只有 B 对，提交后当场判分。",
    board: { slides: [BOARD_QUIZ_SINGLE] },
  },
  {
    id: "projector.quizMulti",
    title: "多选题 · 待作答",
    description: "四个选项里有两个对：A 和 B，要一起选上。",
    board: { slides: [BOARD_QUIZ_MULTI] },
  },
  {
    id: "projector.quizWrong",
    title: "单选题 · 答错已揭晓",
    description: "选了 A，错了；正确答案和解释已经亮出。",
    board: { slides: [BOARD_QUIZ_WRONG] },
  },
  {
    id: "projector.quizRight",
    title: "多选题 · 答对已揭晓",
    description: "A 和 B 都选上了，判为正确，附有解释。",
    board: { slides: [BOARD_QUIZ_RIGHT_MULTI] },
  },
];
