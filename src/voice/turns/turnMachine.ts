/*
 * Takes messages, sound and player reports, updates one TurnRecord, and returns effects for the
 * caller to carry out in order. Messages enter through `ingest`, which drops those of a foreign
 * turn, changes the texts and phase itself, and leaves the end of speech and of the round to
 * TurnAudio, which works on the same record. A local interruption is applied at once, and a
 * snapshot waits for the server's verdict. The machine starts no timers, so the caller has to act
 * on scheduleFinalize and report back through `fireFinalizeFallback`.
 */
import { number, text } from "@/data/answer";
import { asRecord } from "@/services/isRecord";
import {
  type AudioFrame,
  type MessageData,
  type RtviEnvelope,
  SERVER,
  SRV_MSG,
  serverMessageData,
} from "@/voice/protocol";
import type { TurnRound } from "@/voice/rounds";
import { DROP_LATE_AFTER_INTERRUPT_MS } from "./gates";
import { newsOf } from "./serverNews";
import { TurnAudio } from "./turnAudio";
import { interruptedTurnIdentity, isForeignTurn } from "./turnIdentity";
import { committed, DONE, finalized, type TurnProgress, TurnRecord } from "./turnRecord";
import { buildCompleteRound, buildErrorRound } from "./turnRounds";
import type { TurnEffect, TurnIdentity, TurnState } from "./turnTypes";

/** What comes back when the server refuses an interruption. */
interface OptimisticInterrupt extends TurnIdentity {
  state: TurnState;
  progress: TurnProgress;
  /**
   * Undefined when the turn had nothing worth keeping; settling the interruption then gives no
   * round.
   */
  salvage?: TurnRound;
}

const identityOf = (data: MessageData): TurnIdentity => ({
  turnId: text(data.turnId),
  streamId: text(data.streamId),
});

/**
 * Holds the current turn of a conversation. Whatever happens is given to it, one thing at a time, and it answers with
 * what is to be done, in this order. It decides which late messages belong to a turn that is over, and when a round is
 * complete.
 */
export class TurnMachine {
  private readonly turn = new TurnRecord();
  /**
   * Field initializers run in order, so the record has to be declared above.
   */
  private readonly audio = new TurnAudio(this.turn);
  private optimisticInterrupt: OptimisticInterrupt | undefined;

  getState(): TurnState {
    return this.turn.state;
  }

  reset(): TurnEffect[] {
    this.optimisticInterrupt = undefined;
    return [this.turn.clear()];
  }

  /** The learner sends a message, under an id of their own. */
  startMessageTurn(turnId: string, userText = ""): TurnEffect[] {
    if (!turnId) return [];
    // Its state effect is dropped on purpose of the next line: the caller gets one state, that of
    // the new turn, right after the audioReset.
    this.reset();
    return [{ type: "audioReset" }, this.turn.set({ turnId, userText, phase: "thinking" })];
  }

  /** An optimistic interruption is undone when the server refuses it. */
  interruptLocally(turnId?: string, streamId?: string, optimistic = true): TurnEffect[] {
    const { state, progress } = this.turn;
    const identity = { turnId: turnId ?? state.turnId, streamId: streamId ?? state.streamId };
    // Once the tutor has hung up there is nothing to come back to.
    if (!optimistic || this.turn.hasHungUp()) {
      this.optimisticInterrupt = undefined;
      return this.applyInterrupted(identity);
    }
    const salvage = this.turn.buildInterruptedRound();
    // A second interruption before the server has answered keeps the first snapshot. By then the
    // record is already cleared, and saving it again would lose the turn that a refusal has to
    // bring back.
    this.optimisticInterrupt ??= { ...identity, state, progress, salvage };
    return this.applyInterrupted(identity, committed(this.optimisticInterrupt.salvage));
  }

  handleTransportLost(): TurnEffect[] {
    // The round is built before breakOff runs, which clears the record it is built from.
    return this.breakOff(finalized(this.turn.buildInterruptedRound()));
  }

  ingestAudioFrame({ seq, codec, payload }: AudioFrame): TurnEffect[] {
    return [{ type: "audioFrame", seq, codec, payload }, ...this.audio.arrived()];
  }

  onAudioDrained(): TurnEffect[] {
    return this.audio.settleAudio();
  }

  onAudioFailed(): TurnEffect[] {
    return this.audio.becameUnavailable();
  }

  onAudioCancelled(): TurnEffect[] {
    return this.audio.becameUnavailable();
  }

  /** `progress`: the player still plays, and has moved on since the timer was set. */
  fireFinalizeFallback(progress = false): TurnEffect[] {
    return this.audio.fireFinalizeFallback(progress);
  }

  ingest(envelope: RtviEnvelope): TurnEffect[] {
    const data = asRecord(envelope.data);
    // These three come before the check for foreign turns. A ready bot starts afresh whatever turn
    // was current, and a server message carries its ids in its own wrapper, so onServerMessage
    // checks them itself.
    switch (envelope.type) {
      case SERVER.BotReady:
        this.turn.lastSessionId = text(data.conversationId) || text(data.sessionId);
        return [...this.reset(), { type: "botReady", data }];
      case SERVER.BotStartedSpeaking:
        return [this.turn.set({ phase: "speaking" })];
      case SERVER.ServerMessage:
        return this.onServerMessage(envelope);
    }
    if (this.turn.isForeign(identityOf(data))) return [];
    switch (envelope.type) {
      case SERVER.UserTranscription:
        return this.onTranscription(data);
      case SERVER.BotLLMText:
        return this.onLLMText(data);
      case SERVER.BotTTSStopped:
        return this.audio.onTTSStopped();
      case SERVER.Error: {
        const { state, lastSessionId, progress } = this.turn;
        // A complete round that still waits for its sound is preferred to one pieced together from
        // the state. Either must be fetched before breakOff clears the record.
        const round = progress.pendingRound ?? buildErrorRound(state, lastSessionId, text(data.userText));
        const error: TurnEffect = { type: "error", data: envelope.data ?? { message: "error" } };
        return [error, ...this.breakOff(finalized(round))];
      }
      default:
        return [];
    }
  }

  private breakOff(rounds: TurnEffect[]): TurnEffect[] {
    // Fetched before the reset but returned last, so a hang-up that waited for its goodbye is
    // still reported, after the cleared state.
    const ended = this.turn.takeConversationEnd();
    return [{ type: "audioInterruptStop" }, { type: "cancelFinalize" }, ...rounds, ...this.reset(), ...ended];
  }

  /**
   * The default round is built on entry, before the record is cleared in the list below. Clearing
   * empties the texts; the new ids then make whatever still names the old turn foreign.
   */
  private applyInterrupted(
    { turnId, streamId }: TurnIdentity,
    rounds = finalized(this.turn.buildInterruptedRound()),
  ): TurnEffect[] {
    const ended = this.turn.takeConversationEnd();
    return [
      { type: "audioInterruptStop" },
      { type: "cancelFinalize" },
      ...rounds,
      this.turn.clear(),
      this.turn.set(interruptedTurnIdentity(turnId, streamId)),
      { type: "dropLateUntil", ms: DROP_LATE_AFTER_INTERRUPT_MS },
      ...ended,
    ];
  }

  private onTranscription(data: MessageData): TurnEffect[] {
    const heard = text(data.text);
    if (data.final !== true) {
      return [this.turn.set({ phase: "listening", transcript: heard }), { type: "transcript", text: heard }];
    }
    const { state, progress } = this.turn;
    const identity = identityOf(data);
    const isNameless = !identity.turnId && !identity.streamId;
    // A final transcript without ids could belong to an earlier turn once this one has a name or a
    // complete round, so it is ignored.
    if (isNameless && (state.turnId || progress.pendingRound)) return [];

    const userText = heard.trim();
    const final: TurnEffect = { type: "userFinal", text: userText, ...this.turn.boundaryIdentity(identity) };
    if (userText) {
      const next = this.turn.set({ transcript: "", userText, phase: "thinking" });
      return [next, final, { type: "pendingTranscript", text: text(data.pendingText) }];
    }
    // Nothing was said. A tutor who is speaking goes on, and only the learner's text is emptied;
    // otherwise the turn is over.
    const rest = state.phase === "speaking" ? { userText } : DONE;
    return [this.turn.set({ transcript: "", ...rest }), final];
  }

  private onLLMText(data: MessageData): TurnEffect[] {
    const { performance } = data;
    const clean = text(data.text);
    const raw = text(data.rawText) || clean;
    // Text that arrives during speech must not set the phase back to streaming.
    const phase = this.turn.state.phase === "speaking" ? "speaking" : "streaming";
    const effects: TurnEffect[] = [
      this.turn.set({ phase, aiText: clean, rawAiText: raw }),
      { type: "reveal", clean, raw },
    ];
    // The performance goes after the reveal and gets the ids of the turn, which a message may
    // lack.
    if (!Array.isArray(performance)) return effects;
    const identity = this.turn.boundaryIdentity(identityOf(data));
    return [...effects, { type: "performance", performance, text: clean, ...identity }];
  }

  private onServerMessage(envelope: RtviEnvelope): TurnEffect[] {
    const message = serverMessageData(envelope);
    if (!message) return [];
    const identity = identityOf(message);
    const data = asRecord(message.d);
    // Handled before the check for foreign turns. After a local interruption the record carries
    // "interrupted:" ids, so an answer that names the real turn would be dropped there, and a new
    // turn is foreign to the old one by its nature.
    switch (message.t) {
      case SRV_MSG.PendingUserTranscript: {
        const sessionId = text(data.sessionId);
        // Counts as another conversation only when both ids are known and differ.
        const isOther = sessionId && this.turn.lastSessionId && sessionId !== this.turn.lastSessionId;
        return isOther ? [] : [{ type: "pendingTranscript", text: text(data.text) }];
      }
      case SRV_MSG.BoardUpdated:
        return [{ type: "board", data }];
      case SRV_MSG.Interrupted:
        // The sound was already stopped locally, so a confirmation only finalizes the saved round.
        // The same message without a matching snapshot is an interruption of its own.
        if (this.matchesOptimisticInterrupt(identity)) return finalized(this.takeSalvage());
        return this.turn.isForeign(identity) ? [] : this.applyInterrupted(identity);
      case SRV_MSG.InterruptRejected:
        return this.onInterruptRejected(identity, text(data.reason) || "not_interruptible");
      case SRV_MSG.TurnStarted:
        return identity.turnId ? this.applyTurnStarted(identity) : [];
    }
    if (this.turn.isForeign(identity)) return [];
    switch (message.t) {
      case SRV_MSG.Audio: {
        const codec = text(data.codec) === "opus" ? "opus" : "pcm";
        const chunk: TurnEffect = {
          type: "audioBase64",
          seq: number(data.seq),
          codec,
          data: text(data.data),
        };
        return [chunk, ...this.audio.renewWait(), ...this.audio.arrived()];
      }
      case SRV_MSG.TurnComplete: {
        const sessionId = text(data.sessionId);
        // Remembered for later rounds built here after an error, which need a session id.
        if (sessionId) this.turn.lastSessionId = sessionId;
        const round = buildCompleteRound(data, this.turn.boundaryIdentity(identity), this.turn.state);
        const effects = this.audio.onTurnComplete(round);
        const nudge = text(data.nudge);
        return nudge ? [...effects, { type: "nudge", nudge, roundCount: number(data.roundCount) }] : effects;
      }
      case SRV_MSG.TextTurnAccepted:
        return [this.turn.set({ userText: text(data.text) || this.turn.state.userText, transcript: "" })];
      case SRV_MSG.ConversationEnded:
        return this.audio.onConversationEnded(text(data.reason));
      case SRV_MSG.SystemTip: {
        // Read before DONE is set, which empties the learner's text.
        const userText = text(data.userText) || this.turn.state.userText;
        const tip = { code: text(data.code), userText, roundCount: number(data.roundCount) };
        return [{ type: "systemTip", ...tip }, this.turn.set(DONE)];
      }
      default:
        return newsOf(message.t, data, this.turn.boundaryIdentity(identity));
    }
  }

  private matchesOptimisticInterrupt(identity: TurnIdentity): boolean {
    // A message without ids matches too, so a bare answer settles the waiting interruption.
    return this.optimisticInterrupt !== undefined && !isForeignTurn(this.optimisticInterrupt, identity);
  }

  /** The interruption is settled; its round is what remains of the turn. */
  private takeSalvage(): TurnRound | undefined {
    const salvage = this.optimisticInterrupt?.salvage;
    this.optimisticInterrupt = undefined;
    return salvage;
  }

  private onInterruptRejected(identity: TurnIdentity, reason: string): TurnEffect[] {
    // A refusal with no interruption waiting, for instance after a hang-up, changes nothing.
    if (!this.optimisticInterrupt || !this.matchesOptimisticInterrupt(identity)) return [];
    const { state, progress } = this.optimisticInterrupt;
    this.optimisticInterrupt = undefined;
    // State and progress have to come back together, since how the end of speech is handled
    // depends on whether sound was noted.
    this.turn.progress = progress;
    return [
      { type: "cancelFinalize" },
      this.turn.set(state),
      { type: "interruptRejected", reason, restored: true },
    ];
  }

  /** What was heard and said before the turn got its name belongs to it. */
  private applyTurnStarted(identity: TurnIdentity): TurnEffect[] {
    const { aiText } = this.turn.state;
    // Forgets the sound and the finalized mark of the turn before; otherwise a reply without sound
    // would be waited for, or only committed. The texts stay in the state.
    this.turn.progress = {};
    return [
      ...committed(this.takeSalvage()),
      { type: "audioReset", text: aiText },
      this.turn.set({ ...identity, ttsActive: false, phase: aiText ? "streaming" : "thinking" }),
    ];
  }
}
