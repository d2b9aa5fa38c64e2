import type { InterruptMode, RealtimeSessionOperations } from "./callHandle";
import type { createCallMicrophone } from "./callMicrophone";
import type { CallServices } from "./callServices";
import type { CallStore } from "./callStore";

const INTERRUPT_MODE_KEY = "corvane.realtime.interruptMode";

/** The learner just speaks, or holds a button while speaking; the device remembers which. */
export function createTalkButton(
  store: CallServices["store"],
  microphone: Pick<ReturnType<typeof createCallMicrophone>, "setMode" | "press" | "release">,
  { getState, show }: CallStore,
  onActivity: () => void,
) {
  function setMode(interruptMode: InterruptMode) {
    microphone.setMode(interruptMode);
    show({ interruptMode });
  }

  function pttPressEnd() {
    if (!getState().pttPressed) return;
    microphone.release();
    show({ pttPressed: false, isUserStreaming: false });
  }

  const operations = {
    setInterruptMode(mode) {
      if (mode === getState().interruptMode) return;
      pttPressEnd();
      show({ isUserStreaming: false });
      setMode(mode);
      store.setItem(INTERRUPT_MODE_KEY, mode).catch(() => {});
    },
    pttPressStart() {
      const { interruptMode, callConnected, pttPressed } = getState();
      if (interruptMode !== "ptt" || !callConnected || pttPressed) return;
      microphone.press();
      show({ pttPressed: true, isUserStreaming: true });
      onActivity();
    },
    pttPressEnd,
  } satisfies Partial<RealtimeSessionOperations>;

  return {
    ...operations,
    async restoreMode() {
      const mode = await store.getItem(INTERRUPT_MODE_KEY).catch(() => null);
      if (mode === "ptt" || mode === "auto") setMode(mode);
    },
  };
}
