import type { ReactNode } from "react";

/** Phones have no arrow keys; their screen readers find the words by themselves. */
export const ArrowWalk = ({ children }: { fills?: boolean; children: ReactNode }) => children;
