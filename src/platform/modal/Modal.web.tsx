import type { ReactNode } from "react";

export { Modal, type ModalProps } from "react-native";

/** Browsers lay screens and modals over each other as they come. */
export const ModalScreen = ({ children }: { children: ReactNode }) => children;

export const countModalScreens = (): number => 0;
