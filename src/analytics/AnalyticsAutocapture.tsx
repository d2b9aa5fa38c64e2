import type { ReactNode } from "react";
import { TouchCapture } from "@/platform/touch/TouchCapture";
import type { TreeNode } from "@/platform/types";
import { captureAnalyticsTouch } from "./client";
import { describeTouch } from "./touchLabel";

function captureTouch(touched: TreeNode | undefined) {
  const { elements, target } = describeTouch(touched);
  if (elements.length > 0) captureAnalyticsTouch(elements, target);
}

/** Stands around the whole app from the start and hands touches to the analytics client when there is one. */
export function AnalyticsAutocapture({ children }: { children: ReactNode }) {
  return <TouchCapture onTouch={captureTouch}>{children}</TouchCapture>;
}
