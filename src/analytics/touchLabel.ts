import type { TouchedElement } from "./client";
import type { UiClickTarget } from "./events";

const MAX_ELEMENTS = 8;
const LABEL = "analyticsLabel";

/** Names a control for touch capture. */
export const touchLabel = (target: UiClickTarget | undefined) => (target ? { [LABEL]: target } : undefined);

/** The part of React's own tree that says which component was touched. */
type TreeNode = {
  memoizedProps?: { [LABEL]?: string } | null;
  elementType?: { displayName?: string; name?: string } | string | null;
  return?: TreeNode | null;
};

function nameOf({ memoizedProps, elementType }: TreeNode): string | undefined {
  if (memoizedProps?.[LABEL]) return memoizedProps[LABEL];
  return typeof elementType === "object" || typeof elementType === "function"
    ? (elementType?.displayName ?? elementType?.name)
    : undefined;
}

/** The touched components from the inside out, and the tracked control among them. */
export function describeTouch(event: { _targetInst?: TreeNode | null }) {
  const elements: TouchedElement[] = [];
  let target: string | undefined;
  for (let node = event._targetInst; node; node = node.return) {
    target ??= node.memoizedProps?.[LABEL];
    const name = nameOf(node);
    if (name && elements.length < MAX_ELEMENTS) elements.push({ tag_name: name });
  }
  return { elements, target };
}
