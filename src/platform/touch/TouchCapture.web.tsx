import type { CSSProperties, MouseEvent } from "react";
import type { TouchCaptureProps, TreeNode } from "@/platform/types";

/** Clicks stand for touches here: they come from fingers, mice and keyboards alike. */
export function TouchCapture({ onTouch, children }: TouchCaptureProps) {
  const report = ({ target }: MouseEvent) => {
    const key = Object.keys(target).find((name) => name.startsWith("__reactFiber$"));
    onTouch(key ? (target as unknown as Record<string, TreeNode>)[key] : undefined);
  };
  return (
    <div style={fill} onClickCapture={report}>
      {children}
    </div>
  );
}

const fill: CSSProperties = { display: "flex", flexDirection: "column", flex: 1, minWidth: 0, minHeight: 0 };
