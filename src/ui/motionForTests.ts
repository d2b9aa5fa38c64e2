import { NativeModules } from "react-native";

interface NativeAnimation {
  frames?: number[];
  iterations?: number;
}

type End = (result: { finished: boolean }) => void;

const timers = new Map<number, ReturnType<typeof setTimeout>>();

/** Tests have no animation thread: animations end at once. From now on they take their time, by the test's clock. */
export function giveAnimationsTheirTime(): void {
  const { startAnimatingNode, stopAnimation } = NativeModules.NativeAnimatedModule;
  startAnimatingNode.mockImplementation(
    (id: number, _node: number, { frames = [], iterations = 1 }: NativeAnimation, end: End) => {
      if (iterations === -1) return;
      timers.set(
        id,
        setTimeout(() => end({ finished: true }), (frames.length * 1000) / 60),
      );
    },
  );
  stopAnimation.mockImplementation((id: number) => clearTimeout(timers.get(id)));
}
