/*
 * Puts a label on a control's props and finds it again by walking from the touched node up through
 * its parents.
 */
import type { TreeNode } from "@/platform/types";
import type { TouchedElement } from "./client";
import type { UiClickTarget } from "./events";

const MAX_ELEMENTS = 8;
const LABEL = "analyticsLabel";

/** Names a control for touch capture. */
export const touchLabel = (target: UiClickTarget | undefined) => (target ? { [LABEL]: target } : undefined);

/**
 * A plain string as element type has neither property, so such nodes yield no name and are
 * skipped.
 */
function nameOf({ elementType }: TreeNode): unknown {
  const component = elementType as { displayName?: unknown; name?: unknown } | null | undefined;
  return component?.displayName ?? component?.name;
}

/** The touched components from the inside out, and the tracked control among them. */
export function describeTouch(touched: TreeNode | undefined) {
  const elements: TouchedElement[] = [];
  let target: string | undefined;
  // The walk goes on to the root even when the list holds its eight entries, because the label may
  // sit further out. The innermost label wins.
  for (let node: TreeNode | null | undefined = touched; node; node = node.return) {
    const label = node.memoizedProps?.[LABEL] as string | undefined;
    target ??= label;
    const name = label ?? nameOf(node);
    if (name && typeof name === "string" && elements.length < MAX_ELEMENTS) elements.push({ tag_name: name });
  }
  return { elements, target };
}
