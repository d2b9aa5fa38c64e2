/*
 * Ties the modes of the dock to their icons and their order, and sets what a control for choosing
 * needs: the current mode, a callback and the labels.
 */
import Hand from "lucide-react-native/icons/hand";
import Mic from "lucide-react-native/icons/mic";
import type { RealtimeSessionHandle } from "@/features/talk/call/session/callHandle";

export type InterruptMode = RealtimeSessionHandle["interruptMode"];

export interface DockModeChoice {
  mode: InterruptMode;
  onSelect: (mode: InterruptMode) => void;
  labels: Record<InterruptMode, string>;
}

export const DOCK_MODES = [
  { mode: "auto", Icon: Mic },
  { mode: "ptt", Icon: Hand },
] as const;

export const iconOfMode = (mode: InterruptMode) => (mode === "ptt" ? Hand : Mic);
