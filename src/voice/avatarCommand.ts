/** What the tutor's figure is told while the tutor speaks. */
export type AvatarCommand =
  /** Drops what is held of the turn so far. */
  | { t: "reset" }
  | { t: "lipSync"; config: unknown }
  /** `identity` names the reply that is performed. */
  | { t: "performance"; identity: string; performance: unknown[]; text: string }
  | {
      t: "word";
      offsetMs: number;
      durationMs: number;
      text: string;
      /** only when the server said so or so */
      estimated?: boolean;
      sentenceEnd?: true;
    }
  | { t: "sentence"; offsetMs: number; text: string }
  | { t: "viseme"; offsetMs: number; visemeId: number }
  /** how much of the turn has been heard */
  | { t: "clock"; playedMs: number; playing: boolean }
  /** `userLevel` is how loud the learner is, from 0 to 1 */
  | { t: "state"; mode: AvatarMode; userLevel: number };

export type AvatarMode = "speaking" | "listening" | "thinking" | "idle";
