import { useLayoutEffect, useRef } from "react";
import { StyleSheet, View, type ViewProps } from "react-native";

/** A dialog that is part of its screen: while it is there, nothing around it can be reached. */
export function DialogView(view: ViewProps) {
  const ref = useRef<View>(null);

  useLayoutEffect(() => {
    const dialog = ref.current as unknown as HTMLElement;
    const before = document.activeElement;
    const covered = around(dialog);
    for (const element of covered) element.inert = true;
    // Not into a field, which would bring the keyboard up.
    dialog.querySelector("button")?.focus({ preventScroll: true });
    return () => {
      for (const element of covered) element.inert = false;
      if (before instanceof HTMLElement) before.focus({ preventScroll: true });
    };
  }, []);

  return <View ref={ref} role="dialog" style={StyleSheet.absoluteFill} {...view} />;
}

/**
 * Whatever stands beside the dialog or one of its frames. Notices stay, or nobody would hear them, and so does what
 * lies beside the whole app: modals, which may open later.
 */
function around(dialog: HTMLElement): HTMLElement[] {
  const found: HTMLElement[] = [];
  let frame = dialog;
  while (frame.parentElement && frame.parentElement !== document.body) {
    for (const other of frame.parentElement.children) {
      const isReachable = other instanceof HTMLElement && !other.inert && !other.ariaLive;
      if (isReachable && other !== frame) found.push(other);
    }
    frame = frame.parentElement;
  }
  return found;
}
