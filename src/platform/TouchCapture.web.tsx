import type { CSSProperties, ReactNode } from "react";

type TouchCaptureProps = { onTouch: (event: object) => void; children: ReactNode };

/** Clicks stand for touches here: they come from fingers, mice and keyboards alike. */
export function TouchCapture({ onTouch, children }: TouchCaptureProps) {
  return (
    <div style={fill} onClickCapture={onTouch}>
      {children}
    </div>
  );
}

const fill: CSSProperties = { display: "flex", flexDirection: "column", flex: 1, minWidth: 0, minHeight: 0 };
