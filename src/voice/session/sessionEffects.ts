import { createTimer } from "@/platform/clock";
import { CODEC_NAME_OPUS, CODEC_OPUS, CODEC_PCM, type MessageData } from "@/voice/protocol";
import { AvatarEffectTranslator } from "@/voice/turns/avatarEffectTranslator";
import type { InterruptedAudioGate } from "@/voice/turns/gates";
import type { TurnMachine } from "@/voice/turns/turnMachine";
import type { TurnEffect } from "@/voice/turns/turnTypes";
import type { AudioHealth } from "./audioHealth";
import { BoundaryTracker } from "./boundaryTracker";
import { normalizeServerErrorData } from "./sessionErrors";
import type { VoiceSessionServices } from "./sessionServices";
import type { TutorVoice } from "./tutorVoice";
import type { VoiceSessionOptions, VoiceSessionState } from "./types";

interface EffectTargets {
  machine: TurnMachine;
  voice: TutorVoice;
  lateAudio: InterruptedAudioGate;
  health: AudioHealth;
  /** the latest ones */
  options(): VoiceSessionOptions;
  show(change: Partial<VoiceSessionState>): void;
  /** The conversation has begun, or has come back. */
  onReady(data: MessageData): void;
}

/** Lets the decisions of the turn machine reach the screen, the speaker and the caller. */
export function createSessionEffects(
  { clock, log }: Pick<VoiceSessionServices, "clock" | "log">,
  { machine, voice, lateAudio, health, options, show, onReady }: EffectTargets,
) {
  const avatar = new AvatarEffectTranslator();
  const finalizeTimer = createTimer(clock);
  /** It outlasts an interruption, which may be taken back. */
  const turnBoundaries = new BoundaryTracker();
  let boundaries = turnBoundaries;
  let current = "";

  function beginCaption(text = "") {
    boundaries = turnBoundaries;
    boundaries.reset();
    boundaries.setText(text);
  }

  function perform(effects: readonly TurnEffect[]): void {
    options().onAvatarFeed?.(avatar.translate(effects));
    for (const effect of effects) {
      current = effect.type;
      apply(effect, options());
    }
    current = "";
  }

  /** When the sound takes too long, the machine is asked again; it waits on while the player moves on. */
  function scheduleFinalize(ms: number) {
    const sink = voice.sink();
    const position = voice.playedMs();
    finalizeTimer.start(ms, () => {
      const isSame = sink !== undefined && sink === voice.sink();
      perform(machine.fireFinalizeFallback(isSame && voice.isPlaying() && voice.playedMs() > position));
    });
  }

  function apply(effect: TurnEffect, callbacks: VoiceSessionOptions) {
    switch (effect.type) {
      case "state": {
        const { state } = effect;
        const emptied = {
          ...(!state.transcript && { transcript: "" }),
          ...(!state.aiText && { revealText: "" }),
        };
        return show({ state, ...emptied });
      }
      case "reveal":
        callbacks.onFirstText?.();
        show({ revealText: effect.clean });
        return boundaries.setText(effect.clean);
      case "transcript":
        return show({ transcript: effect.text });
      case "pendingTranscript":
        return show({ pendingTranscript: effect.text });
      case "userFinal":
        return callbacks.onUserFinal?.(effect.text, effect.turnId, effect.streamId);
      case "audioFrame":
        callbacks.onFirstAudio?.();
        return voice.pushFrame(effect);
      case "audioBase64": {
        const { seq, codec, data } = effect;
        const codecByte = codec === CODEC_NAME_OPUS ? CODEC_OPUS : CODEC_PCM;
        callbacks.onFirstAudio?.();
        voice.pushChunk({ seq, codec, data });
        return health.countDownlink(voice.sink() ? "forwarded" : "no_sink", data.length, seq, codecByte);
      }
      case "audioReset":
        lateAudio.reset();
        voice.beginTurn();
        return beginCaption(effect.text);
      case "audioEnd":
        return voice.sink()?.endStream();
      case "audioInterruptStop":
        voice.stopTurn();
        boundaries = new BoundaryTracker();
        return;
      case "boundary":
        if (effect.kind === "word") boundaries.add(effect.text, effect.offsetMs, effect.durationMs);
        if (effect.kind === "sentence") boundaries.addSentence(effect.text, effect.offsetMs);
        return;
      case "commitRound":
        return callbacks.onCommitRound?.(effect.round);
      case "finalizeRound":
        finalizeTimer.stop();
        callbacks.onFinalizeRound?.(effect.round);
        return show({ revealText: "" });
      case "scheduleFinalize":
        return scheduleFinalize(effect.ms);
      case "cancelFinalize":
        return finalizeTimer.stop();
      case "botReady":
        lateAudio.reset();
        beginCaption();
        return onReady(effect.data);
      case "conversationEnded":
        return callbacks.onConversationEnded?.(effect.reason);
      case "nudge":
        return callbacks.onNudge?.(effect.nudge, effect.roundCount);
      case "systemTip":
        return callbacks.onSystemTip?.(effect.code, effect.userText, effect.roundCount);
      case "error": {
        const error = normalizeServerErrorData(effect.data);
        const { code, message, reason = "", turnId = "" } = error;
        log("v2_server_error_effect", { code, message, reason, turnId });
        return callbacks.onError?.(error);
      }
      case "plan":
        return callbacks.onPlan?.(effect.updated, effect.data);
      case "toolStatus":
        return callbacks.onToolStatus?.(effect.phase, effect.toolProviderKey, effect.toolName);
      case "board":
        return callbacks.onBoardUpdated?.(effect.data);
      case "dropLateUntil":
        lateAudio.block(effect.ms, clock.now());
        return log("v2_audio_interruption_window", { durationMs: effect.ms });
      case "interruptRejected":
        lateAudio.reset();
        voice.resumeTurn();
        boundaries = turnBoundaries;
        show({ revealText: machine.getState().aiText });
        callbacks.onInterruptRejected?.(effect.reason, effect.restored);
        // What was left to play is gone; a reply that had come whole is over.
        return perform(machine.onAudioDrained());
    }
  }

  return {
    perform,
    /** the effect that threw */
    takeFailed() {
      const failed = current;
      current = "";
      return failed;
    },
    stopWaiting: finalizeTimer.stop,
    ceilChars: () => boundaries.ceilCharsAt(voice.playedMs()),
  };
}
