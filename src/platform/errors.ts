type ErrorHandler = (error: unknown, isFatal?: boolean) => void;

interface ErrorGlobals {
  ErrorUtils?: {
    getGlobalHandler(): ErrorHandler | undefined;
    setGlobalHandler(handler: ErrorHandler): void;
  };
  HermesInternal?: {
    enablePromiseRejectionTracker?(options: {
      allRejections: boolean;
      onUnhandled(id: number, error: unknown): void;
    }): void;
  };
}

/**
 * Tells of every error that nothing caught; the handler that was in place still runs after the listener. False when
 * the platform does not let its handler be replaced (yet).
 */
export function onUncaughtError(listener: (error: unknown, isFatal: boolean) => void): boolean {
  const { ErrorUtils, HermesInternal } = globalThis as ErrorGlobals;
  if (!ErrorUtils) return false;
  const previous = ErrorUtils.getGlobalHandler();
  ErrorUtils.setGlobalHandler((error, isFatal) => {
    try {
      listener(error, isFatal === true);
    } finally {
      previous?.(error, isFatal);
    }
  });
  // In development the framework tracks rejections itself, to show them on screen.
  if (!__DEV__) {
    HermesInternal?.enablePromiseRejectionTracker?.({
      allRejections: true,
      onUnhandled: (_id, error) => listener(error, false),
    });
  }
  return true;
}
