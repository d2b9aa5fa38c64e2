import { type ComponentType, useEffect, useState } from "react";

/**
 * A part that few visits show, such as a rare dialog: its code is loaded when it is first there. Without a network
 * it stays away, and everything around it goes on.
 */
export const latePart =
  <Props extends object>(load: () => Promise<ComponentType<Props>>) =>
  (props: Props) => <LatePart load={load} partProps={props} />;

interface LatePartProps<Props> {
  load: () => Promise<ComponentType<Props>>;
  partProps: Props;
}

function LatePart<Props extends object>({ load, partProps }: LatePartProps<Props>) {
  const [loaded, setLoaded] = useState<{ Part: ComponentType<Props> }>();
  useEffect(() => {
    load().then(
      (Part) => setLoaded({ Part }),
      () => {},
    );
  }, [load]);
  return loaded && <loaded.Part {...partProps} />;
}
