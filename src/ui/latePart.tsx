import { type ComponentType, useEffect, useState } from "react";

/**
 * A part that few visits show, such as a rare dialog: its code is loaded when it is first there. Without a network
 * it comes later, and everything around it goes on.
 */
export const latePart =
  <Props extends object>(load: () => Promise<ComponentType<Props>>) =>
  (props: Props) => <LatePart load={load} partProps={props} />;

const FIRST_PAUSE_MS = 2000;

interface LatePartProps<Props> {
  load: () => Promise<ComponentType<Props>>;
  partProps: Props;
}

function LatePart<Props extends object>({ load, partProps }: LatePartProps<Props>) {
  const [loaded, setLoaded] = useState<{ Part: ComponentType<Props> }>();
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    let isWanted = true;
    const attempt = (pause: number) =>
      load().then(
        (Part) => isWanted && setLoaded({ Part }),
        () => {
          if (isWanted) timer = setTimeout(attempt, pause, 2 * pause);
        },
      );
    void attempt(FIRST_PAUSE_MS);
    return () => {
      isWanted = false;
      clearTimeout(timer);
    };
  }, [load]);
  return loaded && <loaded.Part {...partProps} />;
}
