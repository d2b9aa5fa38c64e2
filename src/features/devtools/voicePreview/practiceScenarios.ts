/*
 * Lists the previews of the turn-by-turn chat, first the states of the conversation, then those of
 * the board above it. A scenario gives only what differs from an ordinary session, and a timeline
 * changes that state later on. One helper turns a text into timed steps, so that it seems to be
 * recognised while someone speaks. The target is added in scenarios.ts.
 */
import { BOARD_LONG, BOARD_QUIZ_SINGLE, BOARD_QUIZ_WRONG, BOARD_TEXT, BOARD_VOCAB } from "./boardFixtures";
import {
  PREVIEW_COOLDOWN_ROUND,
  PREVIEW_GREETING,
  PREVIEW_HISTORY,
  PREVIEW_LIVE_AI_TEXT,
  PREVIEW_LIVE_USER_TEXT,
} from "./chatFixtures";
import type { PracticePreviewScenario, PracticePreviewState, VoicePreviewStep } from "./scenario";

type Described = Omit<PracticePreviewScenario, "target">;

/** A text that is recognised word by word. */
export const growingTranscript = (
  text: string,
  startMs: number,
  gapMs = 320,
): VoicePreviewStep<PracticePreviewState>[] =>
  text.split(" ").map((_, index, words) => ({
    atMs: startMs + index * gapMs,
    patch: { currentUserText: words.slice(0, index + 1).join(" ") },
  }));

/**
 * The whole sentence at once, for the moments after recording: recognition, thinking and the
 * spoken answer all keep it on screen.
 */
const said = { showLiveTurn: true, currentUserText: PREVIEW_LIVE_USER_TEXT };

/**
 * Where `rounds` is left out, the usual four-round history is shown. In the recording preview the
 * first word comes at 900 ms and the thirteenth at 900 + 12 × 320 = 4740 ms; each step holds the
 * whole text so far, so it replaces the one before. The replay step sets `loadingRoundKey` to
 * undefined explicitly, since a key left out of a patch would not say that loading has ended. The
 * test steps round from the last entry to the first, so both ends of the list are fixed there.
 */
export const CHAT_SCENARIOS: Described[] = [
  {
    id: "practice.bootstrapping",
    title: "进页加载骨架屏",
    description: "刚进页面，对话还没到，先显示骨架屏。",
    session: { rounds: [], bootstrapping: true, isLoadingHistory: true },
  },
  {
    id: "practice.greeting",
    title: "开场白",
    description: "只有老师的一句开场白，点一下空白处就开始播放。",
    session: { rounds: [PREVIEW_GREETING] },
  },
  {
    id: "practice.history",
    title: "历史对话",
    description: "四轮旧对话；最后一轮隔了 37 分钟，前面有时间分隔。",
  },
  {
    id: "practice.loadMore",
    title: "加载更早历史",
    description: "上面还有更早的对话，1.5 秒后开始加载。",
    session: { historyHasMore: true },
    timeline: [{ atMs: 1500, patch: { historyLoadingMore: true } }],
  },
  {
    id: "practice.recording",
    title: "按住说话 · 录音中",
    description: "按住按钮说话，识别出的词一个接一个冒出来。",
    session: { isPracticeActive: true, isRecording: true, showLiveTurn: true, stage: "STREAMING_STT" },
    timeline: growingTranscript(PREVIEW_LIVE_USER_TEXT, 900),
  },
  {
    id: "practice.processing",
    title: "松手 · 识别中",
    description: "已经松手，这句话还在识别。",
    session: { ...said, isVoiceTurnProcessing: true, stage: "STREAMING_STT" },
  },
  {
    id: "practice.thinking",
    title: "AI 思考中",
    description: "话已经送出，老师还在想怎么接。",
    session: { ...said, isAwaitingAiResponse: true, stage: "THINKING" },
  },
  {
    id: "practice.streaming",
    title: "AI 回复中 · 朗读",
    description: "老师边念边回，文字跟着声音出现。",
    session: { ...said, currentAiText: PREVIEW_LIVE_AI_TEXT, isTtsPlaying: true, stage: "SPEAKING" },
  },
  {
    id: "practice.replayLoading",
    title: "历史消息回放 · 加载 → 播放",
    description: "重听第三轮：先加载 1.5 秒，再开始播放。",
    session: { loadingRoundKey: "9003" },
    timeline: [{ atMs: 1500, patch: { loadingRoundKey: undefined, playingRoundKey: "9003" } }],
  },
  {
    id: "practice.summary",
    title: "会话总结入口",
    description: "最后一轮下面挂着本次对话的总结入口。",
    session: { summaryAfterRoundSeq: 3 },
  },
  {
    id: "practice.cooldown",
    title: "触顶系统提示",
    description: "聊得太久，老师不再接话，末尾换成一条系统提示。",
    session: { rounds: [...PREVIEW_HISTORY, PREVIEW_COOLDOWN_ROUND] },
  },
  {
    id: "practice.errorMic",
    title: "错误 · 麦克风权限关闭",
    description: "麦克风权限关着，提示去系统设置里打开。",
    session: { error: "mic denied", errorKind: "mic_denied" },
  },
  {
    id: "practice.errorUnstable",
    title: "错误 · 连接不稳定",
    description: "连接不稳定，提示再试一次。",
    session: { error: "session unstable", errorKind: "session_unstable" },
  },
  {
    id: "practice.errorReplaced",
    title: "错误 · 被其他设备接管",
    description: "会话被另一台设备接走，这条提示关不掉。",
    session: { error: "session replaced", errorKind: "session_replaced" },
  },
];

/**
 * Slides go from oldest to newest. A preview that begins with one slide and pushes another at 1500
 * ms shows the change of page, whereas one that lists several has them from the start. Retracting
 * waits 2000 ms, so that the open board can be seen first. The two quiz previews differ in the
 * slide alone: one is still open, the other already holds a wrong answer and its solution.
 */
export const CHAT_BOARD_SCENARIOS: Described[] = [
  {
    id: "practiceBoard.single",
    title: "单页板书",
    description: "聊天上方展开一页板书，点一下就收起。",
    board: { slides: [BOARD_TEXT] },
  },
  {
    id: "practiceBoard.multi",
    title: "多页板书",
    description: "三页板书排成一列，左右滑动翻看。",
    board: { slides: [BOARD_TEXT, BOARD_VOCAB, BOARD_LONG] },
  },
  {
    id: "practiceBoard.newSlide",
    title: "新板书到达 · 自动翻页",
    description: "1.5 秒后多出一页，自动翻到新的那页。",
    board: { slides: [BOARD_TEXT] },
    timeline: [{ atMs: 1500, pushBoard: BOARD_VOCAB }],
  },
  {
    id: "practiceBoard.quiz",
    title: "选择题 · 待作答",
    description: "板书里有一道单选题，等你作答。",
    board: { slides: [BOARD_QUIZ_SINGLE] },
  },
  {
    id: "practiceBoard.quizWrong",
    title: "选择题 · 答错已揭晓",
    description: "单选题答错了，正确答案和解释就在题下。",
    board: { slides: [BOARD_QUIZ_WRONG] },
  },
  {
    id: "practiceBoard.retract",
    title: "模型收板 · 自动收起",
    description: "两秒后老师收起板书，上方的板书栏也收起来。",
    board: { slides: [BOARD_TEXT, BOARD_VOCAB] },
    timeline: [{ atMs: 2000, retractBoard: true }],
  },
];
