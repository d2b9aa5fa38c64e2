import { type RefObject, useEffect, useRef } from "react";

/** For answers that come late: whether whoever asked is still on the screen. */
export function useIsOpen(): RefObject<boolean> {
  const isOpen = useRef(true);
  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
    };
  }, []);
  return isOpen;
}
