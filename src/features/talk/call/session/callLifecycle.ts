/** The sound of a call is set up anew each time that its connection comes back. */
export interface CallActivation {
  callGeneration: number;
  activationGeneration: number;
}

/** Numbers the calls of a screen, so that a late step can be told from a current one. */
export class RealtimeCallLifecycle {
  private callGeneration = 0;
  private activationGeneration = 0;
  private active = false;

  beginCall(): number {
    this.invalidateCall();
    this.active = true;
    return this.callGeneration;
  }

  invalidateCall(): void {
    this.callGeneration += 1;
    this.activationGeneration += 1;
    this.active = false;
  }

  isCallCurrent(generation: number): boolean {
    return this.active && generation === this.callGeneration;
  }

  /** None outside a call. */
  beginActivation(): CallActivation | undefined {
    if (!this.active) return undefined;
    this.activationGeneration += 1;
    const { callGeneration, activationGeneration } = this;
    return { callGeneration, activationGeneration };
  }

  invalidateActivation(): void {
    this.activationGeneration += 1;
  }

  isActivationCurrent({ callGeneration, activationGeneration }: CallActivation): boolean {
    return this.isCallCurrent(callGeneration) && activationGeneration === this.activationGeneration;
  }
}
