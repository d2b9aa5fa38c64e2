/*
 * Runs push-to-talk turns from button down to one outcome: recognised text sent, sound uploaded,
 * nothing to send, or an error shown. A press fetches its token and opens the microphone together;
 * its chunks go both to the recogniser and to a buffer kept for uploading. After the release, the
 * final text, a recogniser failure or a watchdog decides which of the two is sent. The shared
 * state is the held press, the latest press and their flags, above all turnSubmitted, which keeps
 * a turn from being sent twice. Since awaits let other events in, steps check the press again
 * afterwards.
 */
import type { RoundPlayback } from "@/features/talk/conversation/roundPlayback";
import { asError } from "@/features/talk/conversation/voiceErrors";
import { isStaleAsyncOperation, StaleAsyncOperationError } from "@/services/asyncGeneration";
import type { AutomaticErrorContext } from "@/services/diagnostics/automaticErrorReporting";
import { isSttCapacityError } from "@/voice/protocol";
import type { VoiceClient } from "@/voice/session/types";
import { createStagedFinalWatchdog } from "./finalWatchdog";
import type { LiveTurn } from "./liveTurn";
import type { PracticeServices } from "./practiceServices";
import type { PracticeStore } from "./practiceStore";
import { createPress, type Press, reportOf } from "./press";
import { createPressMicrophone } from "./pressMicrophone";
import { createSpeechDelivery } from "./speechDelivery";
import type { TurnDelivery } from "./turnDelivery";
import type { VoiceAccess } from "./voiceAccess";

/**
 * The watchdog waits in two stages after the release: 2500 ms, then 1500 ms more. A recogniser
 * that stays silent thus leads to an upload after 4000 ms.
 */
const PRIMARY_WAIT_MS = 2500;
const GRACE_WAIT_MS = 1500;

interface VoiceTurnTargets {
  session: Pick<VoiceClient, "sendUserText" | "submitAudioTurn">;
  store: PracticeStore;
  live: LiveTurn;
  playback: RoundPlayback;
  delivery: TurnDelivery;
  access: VoiceAccess;
  captureContext(): AutomaticErrorContext;
}

/**
 * The learner holds a button and talks. The recogniser listens along, and its text is sent; when it fails, the sound
 * itself is. Each press comes to one end, whoever gets there first.
 */
export function createVoiceTurn(services: PracticeServices, targets: VoiceTurnTargets) {
  const { clock, log } = services;
  const { store, live, playback, access, captureContext } = targets;
  const { getState, show, showVoiceError } = store;
  const recognition = services.openRecognition();
  const microphone = createPressMicrophone(services, store, {
    // The variable held is declared further down, so these callbacks may run only after
    // createVoiceTurn has got past that declaration.
    isCurrent: (press) => press === held,
    onChunk,
    // Reaching the longest recording counts as letting go of the button, so what was said is still
    // sent.
    onMaxDurationReached: () => void stopPractice(),
    onCaptureFailed(reason) {
      // Kept in a local because drop clears held, and the report below still needs the press.
      const press = held;
      if (!press) return;
      log("practice_capture_failed", { clientTurnId: press.clientTurnId, reason });
      void drop();
      live.close();
      const report = {
        errorCode: "VOICE_PRACTICE_CAPTURE_FAILED",
        operation: "practice_capture",
        error: new Error(`practice capture failed: ${reason}`),
      };
      showVoiceError(new Error("recording failed"), reportOf(press, report));
    },
    onPreempted,
  });
  /** the press whose button is down */
  let held: Press | undefined;
  // The press begun last, whether still held or already released. Recogniser events carry no press
  // of their own and are taken to belong to this one. It is not cleared when a press is dropped;
  // turnSubmitted shuts that press off instead.
  let latest: Press | undefined;
  let presses = 0;
  /** Each wish to talk, and each departure, makes the ones before it void. */
  let wishes = 0;
  // Never set back, so a recogniser that stays out of reach is reported once and not at every
  // press.
  let isConnectFailureReported = false;
  let stopWaiting = () => {};
  const { uploadSpeech, sendRecognised } = createSpeechDelivery(services, {
    ...targets,
    // Wrapped in a function because stopWaiting is replaced at each release. Passing its value
    // here would hand over the empty first one for good.
    stopWaiting: () => stopWaiting(),
    holdRecognition,
    releaseRecognition: recognition.releaseConnection,
    recognitionCodec: recognition.getCodec,
  });

  /** Nothing that this press has brought is sent, unless it was already. */
  function drop(): Promise<void> {
    // Also stops a startPractice that still waits for the microphone permission: it compares its
    // own number with this one when it wakes.
    wishes += 1;
    const press = latest;
    held = undefined;
    stopWaiting();
    if (!press) return Promise.resolve();
    // Set before the microphone is closed, so that recogniser events arriving during the wait find
    // the turn already taken.
    press.turnSubmitted = true;
    press.speech.clear();
    leaveRecognition(press);
    return microphone.close(press);
  }

  /** The next press connects anew. */
  function leaveRecognition(press: Press) {
    // The flag is the guard: a press that has already left or finished recognition does not abort
    // the connection again.
    if (press.sttActive) recognition.abortTurn();
    press.sttActive = false;
  }

  /** The next press finds the connection open. */
  function holdRecognition(press: Press) {
    press.sttActive = false;
    stopWaiting();
    log("practice_stt_page_hold", { ready: recognition.isReady() });
  }

  function onPreempted(press: Press, reason: string) {
    leaveRecognition(press);
    // The button may already be up while the microphone is closing. Then only recognition is given
    // up, and stopPractice goes on to upload the sound recorded so far.
    if (press !== held) return;
    void drop();
    live.close();
    if (reason !== "profile-invalidated") return;
    services.reportError({
      ...press.context,
      category: "voice",
      errorCode: "VOICE_CAPTURE_PREEMPTED",
      operation: "practice_capture",
      screen: "Voice",
      error: new Error("practice capture profile invalidated"),
      finalFailure: true,
      context: { turnId: press.clientTurnId, reason },
    });
  }

  // Recognition was opened for the press's own rate, so sound at another rate cannot go there.
  // Only the recogniser is given up: with a press set to 16,000 and chunks at 48,000, the chunks
  // are still collected and uploaded at the release. The first line makes this happen once per
  // press.
  function refuseRate(press: Press, nativeSampleRate: number, found: { detectedAt?: "recorder_start" } = {}) {
    if (!press.sttActive) return;
    const { clientTurnId, sampleRate: configuredSampleRate } = press;
    const rates = { configuredSampleRate, nativeSampleRate };
    log("practice_stt_sample_rate_mismatch", { clientTurnId, ...rates, ...found });
    leaveRecognition(press);
  }

  function onChunk(pcm: Uint8Array, rms: number, sampleRate: number) {
    if (!held || pcm.length === 0) return;
    // Stored before the rate is checked, so the buffer is complete for an upload even when the
    // recogniser gets nothing.
    held.speech.add(pcm, rms, sampleRate);
    if (sampleRate === held.sampleRate) recognition.sendPcm(pcm);
    else refuseRate(held, sampleRate);
  }

  async function startPractice(): Promise<void> {
    // Context and time are read before the first await, so they describe the moment of the press
    // and not the end of a permission dialog.
    const context = captureContext();
    const pressedAtMonotonicMs = services.monotonicNow();
    if (getState().isVoiceTurnProcessing) return log("practice_ptt_blocked_processing");
    wishes += 1;
    const wish = wishes;
    const isAllowed = await services.ensureMicrophone();
    // Two quick presses get the numbers 1 and 2. When the first wakes, wishes is 2 and it gives
    // up, so only the second goes on. A drop in between has the same effect.
    if (wish !== wishes) return;
    if (!isAllowed) {
      // The reply was cut short for this press, which now does not come.
      if (getState().stage === "LISTENING") live.resetLiveTurn();
      return showVoiceError(new Error("microphone permission denied"));
    }

    live.preservePendingUserRound("new_ptt");
    stopWaiting();
    // Has to be read before getToken runs, because after that a token is held either way and the
    // answer would say nothing about reuse.
    const vtCached = access.isTokenHeld();
    // What is unanswered would be understood with these words, and a former token's connection would take them along.
    if (latest && !(latest.isHeardOut && vtCached)) recognition.abortTurn();
    presses += 1;
    const press = createPress(services, presses, pressedAtMonotonicMs, context);
    held = press;
    latest = press;
    const { clientTurnId, turnSeq, pressedAt } = press;
    log("practice_ptt_started", {
      clientTurnId,
      turnSeq,
      clockDomain: "performance_now",
      pttPressedAtMonotonicMs: pressedAtMonotonicMs,
    });
    show({ error: "", errorKind: undefined, isPracticeActive: true, isPracticeConnecting: true });
    show({ stage: "LISTENING", isAwaitingAiResponse: false });
    live.open(clientTurnId);
    live.say("");
    void playback.silence();
    // Neither awaited nor allowed to fail the press: getVoiceToken makes its own refresh when it
    // cannot do without one.
    access.refreshVoiceHeaders().catch(() => {});
    recognition.setDiagnosticContext(clientTurnId, turnSeq, pressedAt);
    try {
      // Both start together, so words spoken while the token is on its way are already recorded.
      const [token, sampleRate] = await Promise.all([getToken(press, vtCached), microphone.open(press)]);
      // The button may have gone up during the wait. The error thrown here leads to failToStart,
      // which leaves the released turn alone.
      requireHeld(press);
      const sttReused = recognition.canReuse(token, press.sampleRate);
      // Not awaited, as the press does not depend on the recogniser: connect handles its own
      // failures and falls back to the sound.
      connect(press, token, sttReused);
      if (sampleRate !== press.sampleRate) refuseRate(press, sampleRate, { detectedAt: "recorder_start" });
      press.trace.mark("t_mic_on");
      show({ isPracticeConnecting: false });
      const ms = clock.now() - pressedAt;
      log("practice_listening_ready", { clientTurnId, ms, vtCached, sttReused, sampleRate });
    } catch (error) {
      await failToStart(press, error);
    }
  }

  function requireHeld(press: Press) {
    if (press !== held) throw new StaleAsyncOperationError();
  }

  async function getToken(press: Press, cached: boolean): Promise<string> {
    const token = await access.getVoiceToken();
    // Checked before the missing token, so that a press released meanwhile ends as stale and not
    // with an error on the screen.
    requireHeld(press);
    if (!token) throw new Error("missing voice token");
    press.trace.mark("t_session_ok");
    const { clientTurnId, pressedAt } = press;
    log("practice_vt_ready", { clientTurnId, elapsedMs: clock.now() - pressedAt, cached });
    return token;
  }

  /** A press that was released has gone its own way by then. */
  async function failToStart(press: Press, error: unknown) {
    // From the release on, stopPractice owns the turn. Only the microphone is closed here, since
    // it may have finished opening after the button went up.
    if (press !== held) return microphone.close(press);
    await Promise.all([drop(), live.close()]);
    // A newer press may have begun while the old one was cleared away, and it must not be given
    // the old one's error.
    if (press !== latest || isStaleAsyncOperation(error)) return;
    showVoiceError(
      asError(error, "recording failed"),
      reportOf(press, { errorCode: "VOICE_PRACTICE_START_FAILED", operation: "practice_ptt_start" }),
    );
  }

  /** What is said meanwhile waits for the connection. */
  async function connect(press: Press, token: string, reused: boolean) {
    const { clientTurnId, sampleRate, pressedAt, trace } = press;
    if (reused) trace.setMeta({ stt_reuse: 1 });
    // Set before the first await, so a release right after this call already judges the sound by
    // bytes and waits for the recogniser.
    press.isRecognitionCalled = true;
    try {
      await recognition.connect(token, { sampleRate });
      if (press !== latest) return;
      trace.mark("t_stt_ready");
      const codec = recognition.getCodec();
      trace.setMeta({ codec_up: codec, stt_reuse: Number(reused) });
      const ms = clock.now() - pressedAt;
      log("practice_stt_ready", { clientTurnId, ms, sttActive: press.sttActive, codec, reused });
    } catch (error) {
      if (press !== latest || press.turnSubmitted) return;
      press.sttActive = false;
      if (!isStaleAsyncOperation(error) && !isConnectFailureReported) {
        isConnectFailureReported = true;
        services.reportError({
          ...press.context,
          category: "voice",
          errorCode: "VOICE_STT_CONNECT_FAILED",
          operation: "practice_stt_connect",
          screen: "Voice",
          error,
          finalFailure: true,
          context: { turnId: clientTurnId },
        });
      }
      // While the sound is incomplete, nothing is sent here: stopPractice sees that recognition is
      // off and uploads by itself. Exactly one of the two does it.
      if (press.isSpeechComplete) void uploadSpeech(press, "stt_fallback");
    }
  }

  async function stopPractice(): Promise<void> {
    const press = held;
    if (!press) return;
    const { clientTurnId, trace, speech } = press;
    // Taken anew, so that later reports describe the state at the release and not at the press.
    press.context = captureContext();
    press.releasedAt = clock.now();
    // Cleared before the first await. A second call, as when the time limit and the finger come
    // together, finds nothing held and returns.
    held = undefined;
    live.endPress();
    show({ isVoiceTurnProcessing: true });
    trace.mark("t_user_end");
    await microphone.close(press);
    // From here the buffer is whole, and a recogniser failure may upload it at once. Setting this
    // before the microphone has closed could send a turn without its end.
    press.isSpeechComplete = true;
    if (press !== latest) return;

    const facts = speech.facts();
    log("practice_ptt_released", {
      clientTurnId,
      holdDurationMs: press.releasedAt - press.pressedAt,
      recorderStopLatencyMs: clock.now() - press.releasedAt,
      ...facts,
      sttActive: press.sttActive,
      sttReady: recognition.isReady(),
    });
    // The words were already sent while the button was down, or the turn was dropped during the
    // closing. Either way there is nothing left to send.
    if (press.turnSubmitted) {
      holdRecognition(press);
      return live.resetLiveTurn();
    }
    // Before the recogniser was called, nobody knows whether there are words in it.
    const hasSpeech = press.isRecognitionCalled ? facts.totalBytes > 0 : facts.voicedMs > 0;
    // Take 3,200 bytes with 0 ms of voice. If the recogniser was never called, the press is
    // dropped here; if it was called, the sound counts as speech and the recogniser has the last
    // word.
    if (!hasSpeech) {
      log("practice_voice_turn_skipped_no_audio", { clientTurnId, ...facts });
      trace.flush({ path: "no_audio_skip" });
      await drop();
      return live.resetLiveTurn();
    }
    // Recognition failed, was refused for its rate, or never began, so there is no final text
    // worth waiting for.
    if (!press.sttActive || !press.isRecognitionCalled) return uploadSpeech(press, "direct_upload");
    show({ stage: "STREAMING_STT" });
    const waits = { primaryWaitMs: PRIMARY_WAIT_MS, graceWaitMs: GRACE_WAIT_MS };
    log("practice_stt_finalize_requested", { clientTurnId, ...facts, ...waits });
    // Started before finalize is awaited, so that a call that hangs is covered as well. A final
    // text stops it through holdRecognition.
    stopWaiting = createStagedFinalWatchdog({
      ...waits,
      clock,
      isConnectionReady: recognition.isReady,
      onFallback: () => void uploadSpeech(press, "stt_fallback"),
      onStage(watchdogStage) {
        const { fromReleaseMs } = press.times();
        const sttReady = recognition.isReady();
        log("practice_stt_final_watchdog", { clientTurnId, watchdogStage, fromReleaseMs, sttReady });
      },
    });
    await recognition.finalize();
  }

  recognition.updateCallbacks({
    onPartial(heard) {
      const text = heard.trim();
      if (!text || !latest || latest.turnSubmitted) return;
      latest.trace.mark("t_first_partial");
      log("practice_stt_partial", { ...latest.times(), len: text.length });
      live.say(text);
      // Text can still trickle in while a turn is being processed, and that stage must not be
      // turned back to listening.
      if (getState().stage !== "PROCESSING") show({ stage: "LISTENING" });
    },
    onFinal(heard) {
      const press = latest;
      const text = heard.trim();
      // A pause at the start is no end.
      if (!press || press.turnSubmitted || (press === held && !text)) return;
      // Claimed first, before any call that could let another path send the same turn as sound.
      press.turnSubmitted = true;
      // True only if all the sound was in when the text came. After a final in the middle of a
      // press it stays false, and the next press aborts the old recognition so that leftover words
      // do not mix with its own.
      press.isHeardOut = press.isSpeechComplete;
      press.speech.clear();
      holdRecognition(press);
      show({ isVoiceTurnProcessing: false });
      log("practice_stt_final", { ...press.times(), len: text.length });
      press.trace.mark("t_user_end");
      press.trace.setMeta({ codec_up: recognition.getCodec() });
      // Empty text gets this far only after the release; it then ends the turn without a request.
      if (text) return void sendRecognised(press, text);
      press.trace.flush({ path: "stt_empty" });
      live.resetLiveTurn();
    },
    onError(message, code = "", reason) {
      const press = latest;
      if (!press || press.turnSubmitted) return;
      // Lack of capacity ends the turn with a message, and the sound is not uploaded. Any other
      // recogniser error only switches recognition off, and the sound takes over.
      if (isSttCapacityError(code, reason)) {
        void drop();
        live.close();
        const busy = Object.assign(new Error(message), { code, reason });
        const report = {
          errorCode: "VOICE_PRACTICE_STT_CAPACITY",
          operation: "practice_stt",
          origin: "server",
        };
        return showVoiceError(busy, reportOf(press, report));
      }
      press.sttActive = false;
      log("practice_stt_error", { clientTurnId: press.clientTurnId, message, code });
      if (press.isSpeechComplete) void uploadSpeech(press, "stt_fallback");
    },
    // Only logged. A new connection is not tried here but when the next press calls connect.
    onTransportClosed(reason) {
      const { isRecording: recording } = getState();
      log("practice_stt_transport_closed", { reason, reconnectPolicy: "next_ptt", recording });
    },
  });

  return {
    startPractice,
    stopPractice,
    /** The learner is not listened to any more. */
    drop,
    /** the press that was last, for reports */
    clientTurnId: () => latest?.clientTurnId,
    mark: (name: "t_first_text" | "t_first_audio") => latest?.trace.mark(name),
    async warmUp() {
      // Either part may fail without rejecting the warm-up, since a press asks for both the
      // microphone and a connection again.
      await Promise.allSettled([recognition.prewarm(), services.refreshMicrophone()]);
      log("practice_warmup_ready", { sttReady: recognition.isReady(), connectionPolicy: "connect_on_ptt" });
    },
    releaseRecognition: recognition.releaseConnection,
    disconnectRecognition: recognition.disconnect,
  };
}
