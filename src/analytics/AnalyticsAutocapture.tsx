import type { ReactNode } from "react";
import { TouchCapture } from "@/platform/TouchCapture";
import { captureAnalyticsTouch } from "./client";
import { describeTouch } from "./touchLabel";

function captureTouch(event: object) {
  const { elements, target } = describeTouch(event);
  if (elements.length > 0) captureAnalyticsTouch(elements, target);
}

/** Stands around the whole app from the start and hands touches to the analytics client when there is one. */
export function AnalyticsAutocapture({ children }: { children: ReactNode }) {
  return <TouchCapture onTouch={captureTouch}>{children}</TouchCapture>;
}
