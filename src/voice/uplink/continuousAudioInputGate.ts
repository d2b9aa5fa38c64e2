type InputMode = "auto" | "ptt";

/** Decides what becomes of each chunk of a call's microphone. In "ptt" the learner holds a button to talk. */
export class ContinuousAudioInputGate {
  private connected = false;
  private mode: InputMode = "auto";
  private pressed = false;
  private releaseSilenceUntil = 0;

  /** So long after the button is let go silence is sent: the server hears by it that the sentence is over. */
  constructor(private readonly releaseSilenceMs = 1500) {}

  setConnected(connected: boolean): void {
    this.connected = connected;
    if (!connected) this.letGo();
  }

  setMode(mode: InputMode): void {
    this.mode = mode;
    if (mode === "auto") this.letGo();
  }

  press(): void {
    if (this.mode !== "ptt") return;
    this.letGo();
    this.pressed = true;
  }

  release(now: number): void {
    if (this.mode !== "ptt" || !this.pressed) return;
    this.pressed = false;
    this.releaseSilenceUntil = now + Math.max(0, this.releaseSilenceMs);
  }

  classify(now: number): "audio" | "silence" | "drop" {
    if (!this.connected) return "drop";
    if (this.mode === "auto" || this.pressed) return "audio";
    return now < this.releaseSilenceUntil ? "silence" : "drop";
  }

  /** The mode stays. */
  reset(): void {
    this.setConnected(false);
  }

  private letGo() {
    this.pressed = false;
    this.releaseSilenceUntil = 0;
  }
}
