import { type ComponentType, useEffect, useState } from "react";
import { untilSettled } from "./settled";

/**
 * A part that few visits show, such as a rare dialog: its code is loaded when it is first there. Without a network
 * it comes later, and everything around it goes on. One that is there long before it is needed says when it is: until
 * then its code waits for everything else.
 */
export const latePart =
  <Props extends object>(
    load: () => Promise<ComponentType<Props>>,
    isNeeded: (props: Props) => boolean = () => true,
  ) =>
  (props: Props) => <LatePart load={load} isNeeded={isNeeded(props)} partProps={props} />;

const FIRST_PAUSE_MS = 2000;

interface LatePartProps<Props> {
  load: () => Promise<ComponentType<Props>>;
  isNeeded: boolean;
  partProps: Props;
}

function LatePart<Props extends object>({ load, isNeeded, partProps }: LatePartProps<Props>) {
  const [loaded, setLoaded] = useState<{ Part: ComponentType<Props> }>();
  const isMissing = !loaded;
  useEffect(() => {
    if (!isMissing) return;
    let timer: ReturnType<typeof setTimeout>;
    let isWanted = true;
    const attempt = async (pause: number) => {
      if (!isNeeded) await untilSettled();
      if (!isWanted) return;
      await load().then(
        (Part) => isWanted && setLoaded({ Part }),
        () => {
          if (isWanted) timer = setTimeout(attempt, pause, 2 * pause);
        },
      );
    };
    void attempt(FIRST_PAUSE_MS);
    return () => {
      isWanted = false;
      clearTimeout(timer);
    };
  }, [load, isNeeded, isMissing]);
  return loaded && <loaded.Part {...partProps} />;
}
