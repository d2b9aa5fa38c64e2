import { createContext, type ReactNode, use, useLayoutEffect, useRef, useState } from "react";
import { type ModalProps, Platform, Modal as SystemModal } from "react-native";
import { type Place, takeTurn } from "./turns";

export type { ModalProps };

const TAKES_TURNS = Platform.OS === "ios";
/** Longer than the system's motion: nothing tells when a modal that was unmounted has gone. */
const LEAVING_MS = 600;
const LEAVING_AT_ONCE_MS = 100;

/** iOS turns the whole picture for a modal that does not know the way the phone is held. */
const ORIENTATIONS: ModalProps["supportedOrientations"] = [
  "portrait",
  "portrait-upside-down",
  "landscape-left",
  "landscape-right",
];

const PlaceContext = createContext<Place | null>(null);

function useTurn(place: Place, wanted: boolean, leavingMs: number) {
  const leaving = useRef<ReturnType<typeof takeTurn>>(undefined);
  const [hasTurn, setHasTurn] = useState(!TAKES_TURNS);
  useLayoutEffect(() => {
    if (!wanted || !TAKES_TURNS) return;
    const leave = takeTurn(place, () => setHasTurn(true));
    return () => {
      leaving.current = leave;
      leave(leavingMs);
      setHasTurn(false);
    };
  }, [place, wanted, leavingMs]);
  return { isOpen: wanted && hasTurn, onGone: () => leaving.current?.(0) };
}

/** The system's modal. On iOS it waits until there is room for it. */
export function Modal({ visible = true, children, ...props }: ModalProps) {
  const [place] = useState<Place>({ outer: use(PlaceContext) });
  const leavingMs = props.animationType === "none" ? LEAVING_AT_ONCE_MS : LEAVING_MS;
  const { isOpen, onGone } = useTurn(place, visible, leavingMs);
  return (
    <SystemModal {...props} visible={isOpen} onDismiss={onGone} supportedOrientations={ORIENTATIONS}>
      <PlaceContext value={place}>{children}</PlaceContext>
    </SystemModal>
  );
}

const screens: Place[] = [];

/** How many of the screens in front are modals of the system; on iOS, whatever opens over them would be a card. */
export const countModalScreens = (): number => screens.length;

/** For the content of a screen that lies over others: iOS makes a modal of it. */
export function ModalScreen({ children }: { children: ReactNode }) {
  const [place] = useState<Place>(() => ({ outer: screens.at(-1) ?? null }));
  useLayoutEffect(() => {
    if (!TAKES_TURNS) return;
    screens.push(place);
    const leave = takeTurn(place, () => {});
    return () => {
      screens.splice(screens.indexOf(place), 1);
      leave(LEAVING_MS);
    };
  }, [place]);
  return <PlaceContext value={place}>{children}</PlaceContext>;
}
