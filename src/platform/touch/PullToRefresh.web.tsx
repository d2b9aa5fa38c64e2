import { cloneElement, type ReactElement, type ReactNode, useEffect, useRef, useState } from "react";
import type { PullToRefreshProps } from "@/platform/types";

export type { PullToRefreshProps };

/** How far the indicator must be pulled, and where it waits while the refresh runs. */
const FAR_ENOUGH = 64;
const FARTHEST = 96;
const INDICATOR_SIZE = 40;
/** A finger moves twice as far as the indicator. */
const RESISTANCE = 0.5;
const TOUCH_SLOP = 8;
/** Wheels and trackpads do not say when they are let go. */
const WHEEL_PAUSE_MS = 160;

interface Pull {
  onMove(distance: number): void;
  onEnd(farEnough: boolean): void;
}

/** Follows a finger, wheel or trackpad that goes on downwards where the scroll view is at its top. */
function watchPulls(area: HTMLElement, { onMove, onEnd }: Pull): () => void {
  let distance = 0;
  let touch: { x: number; y: number; pulling: boolean } | undefined;
  let wheelEnd: ReturnType<typeof setTimeout> | undefined;
  let wheelPulls = false;

  const atTop = (target: EventTarget | null) => {
    for (let node = target as Element | null; node && node !== area; node = node.parentElement) {
      if (node.scrollTop > 0) return false;
    }
    return true;
  };
  const move = (to: number) => {
    distance = Math.max(0, Math.min(FARTHEST, to));
    onMove(distance);
  };
  const end = () => {
    onEnd(distance >= FAR_ENOUGH);
    distance = 0;
  };

  const touchStart = ({ touches, target }: TouchEvent) => {
    const [finger] = touches;
    touch =
      finger && touches.length === 1 && atTop(target)
        ? { x: finger.clientX, y: finger.clientY, pulling: false }
        : undefined;
  };
  const touchMove = (event: TouchEvent) => {
    const [finger] = event.touches;
    if (!touch || !finger) return;
    const down = finger.clientY - touch.y;
    if (!touch.pulling) {
      const aside = Math.abs(finger.clientX - touch.x);
      if (Math.max(Math.abs(down), aside) < TOUCH_SLOP) return;
      if (down < aside) {
        touch = undefined;
        return;
      }
      touch.pulling = true;
    }
    // The page must neither scroll nor reload meanwhile.
    if (event.cancelable) event.preventDefault();
    move((down - TOUCH_SLOP) * RESISTANCE);
  };
  const touchEnd = () => {
    if (touch?.pulling) end();
    touch = undefined;
  };
  const wheel = ({ deltaY, target, ctrlKey }: WheelEvent) => {
    // What began as scrolling, and rolls on at the top, is no pull.
    if (wheelEnd === undefined) wheelPulls = !ctrlKey && deltaY < 0 && atTop(target);
    clearTimeout(wheelEnd);
    wheelEnd = setTimeout(() => {
      wheelEnd = undefined;
      if (wheelPulls) end();
    }, WHEEL_PAUSE_MS);
    if (wheelPulls) move(distance - deltaY * RESISTANCE);
  };

  area.addEventListener("touchstart", touchStart, { passive: true });
  area.addEventListener("touchmove", touchMove, { passive: false });
  area.addEventListener("touchend", touchEnd);
  area.addEventListener("touchcancel", touchEnd);
  area.addEventListener("wheel", wheel, { passive: true });
  return () => {
    clearTimeout(wheelEnd);
    area.removeEventListener("touchstart", touchStart);
    area.removeEventListener("touchmove", touchMove);
    area.removeEventListener("touchend", touchEnd);
    area.removeEventListener("touchcancel", touchEnd);
    area.removeEventListener("wheel", wheel);
  };
}

function Indicator({ pulled, refreshing, color }: { pulled: number; refreshing: boolean; color?: string }) {
  const arc = useRef<SVGSVGElement>(null);
  useEffect(() => {
    if (!refreshing) return;
    const turning = arc.current?.animate(
      { rotate: ["0deg", "360deg"] },
      { duration: 900, iterations: Infinity },
    );
    return () => turning?.cancel();
  }, [refreshing]);
  const offset = refreshing ? FAR_ENOUGH : pulled;
  const drawn = refreshing ? 0.75 : Math.min(0.75, (pulled / FAR_ENOUGH) * 0.75);
  return (
    <div aria-hidden style={{ position: "sticky", top: 0, height: 0, zIndex: 1, pointerEvents: "none" }}>
      <div
        style={{
          width: INDICATOR_SIZE,
          height: INDICATOR_SIZE,
          margin: "0 auto",
          borderRadius: "50%",
          // Follows the colour scheme of the page.
          background: "Canvas",
          color: color ?? "CanvasText",
          boxShadow: "0 2px 8px rgba(0, 0, 0, 0.2)",
          transform: `translateY(${offset - INDICATOR_SIZE - 8}px)`,
          opacity: offset > 0 ? 1 : 0,
          transition: pulled > 0 ? "none" : "transform 200ms ease-out, opacity 200ms ease-out",
        }}
      >
        <svg
          ref={arc}
          aria-hidden
          viewBox="0 0 40 40"
          fill="none"
          stroke="currentColor"
          strokeWidth={3}
          strokeLinecap="round"
        >
          <circle
            cx={20}
            cy={20}
            r={9}
            pathLength={1}
            strokeDasharray={`${drawn} 1`}
            transform={`rotate(${pulled * 2} 20 20)`}
          />
        </svg>
      </div>
    </div>
  );
}

/** Stands in the `refreshControl` of a scroll view or list, which hands itself over as the child. */
export function PullToRefresh({ refreshing, onRefresh, color, ...handedOver }: PullToRefreshProps) {
  const { children: scrollView } = handedOver as { children: ReactElement<{ children: ReactNode }> };
  const area = useRef<HTMLDivElement>(null);
  const [pulled, setPulled] = useState(0);
  const end = useRef<Pull["onEnd"]>(() => {});
  useEffect(() => {
    end.current = (farEnough) => {
      setPulled(0);
      if (farEnough && !refreshing) onRefresh();
    };
  });
  useEffect(() => {
    if (!area.current) return;
    return watchPulls(area.current, { onMove: setPulled, onEnd: (farEnough) => end.current(farEnough) });
  }, []);
  return (
    // Without a box of its own the scroll view is laid out as if this were not here.
    <div ref={area} style={{ display: "contents" }}>
      {cloneElement(
        scrollView,
        undefined,
        <Indicator pulled={pulled} refreshing={refreshing} color={color} />,
        scrollView.props.children,
      )}
    </div>
  );
}
