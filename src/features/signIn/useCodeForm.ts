import { useEffect, useState } from "react";

const RESEND_PAUSE_S = 60;

const EMPTY = { address: "", code: "", isCodeSent: false, secondsLeft: 0, focusRequestId: 0 };

export type CodeForm = ReturnType<typeof useCodeForm>;

/** An address or a number, and the code that was sent there. */
export function useCodeForm() {
  const [state, setState] = useState(EMPTY);
  const { secondsLeft } = state;
  const change = (values: Partial<typeof EMPTY>) => setState((before) => ({ ...before, ...values }));

  useEffect(() => {
    if (secondsLeft === 0) return;
    const timer = setTimeout(() => change({ secondsLeft: secondsLeft - 1 }), 1000);
    return () => clearTimeout(timer);
  }, [secondsLeft]);

  return {
    ...state,
    changeAddress: (address: string) => change({ address }),
    changeCode: (code: string) => change({ code }),
    openCodeStep: (address: string) =>
      setState(({ focusRequestId }) => ({
        address,
        code: "",
        isCodeSent: true,
        secondsLeft: RESEND_PAUSE_S,
        focusRequestId: focusRequestId + 1,
      })),
    reset: () => setState(EMPTY),
  };
}
