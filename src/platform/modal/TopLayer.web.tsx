/*
 * Draws the children in place, with no layer above modals; `isModal` has no effect here.
 */
import type { ReactNode } from "react";

export const HAS_TOP_LAYER = false;

export const TopLayer = ({ children }: { isModal?: boolean; children: ReactNode }) => children;
