import { useLayoutEffect, useRef } from "react";
import { StyleSheet, View } from "react-native";
import type { Playback } from "@/ui/moving/Played";
import { motionOf } from "./motionOf";
import { drawingOf } from "./pieces";
import type { ParticleTrack } from "./simulate";

interface ParticlesProps {
  playback: Playback;
  tracks: ParticleTrack[];
}

/** More points than this nobody tells apart in something that flies. */
const MOST_DETAIL = 2;

/**
 * All particles are one picture, which a thread of its own paints. As a hundred views they would hold up a slow page
 * with every frame. It counts by its own clock: those of two threads can be hours apart after a sleep. A browser that
 * cannot do this shows the rest of the burst.
 */
export function Particles({ playback: { duration }, tracks }: ParticlesProps) {
  const place = useRef<View>(null);
  useLayoutEffect(() => {
    const element = place.current as unknown as HTMLElement;
    const canvas = document.createElement("canvas");
    if (!canvas.transferControlToOffscreen) return;
    const { clientWidth: width, clientHeight: height } = element;
    const detail = Math.min(MOST_DETAIL, devicePixelRatio);
    Object.assign(canvas, { width: width * detail, height: height * detail });
    // A window that changes while they fly does not stretch them.
    Object.assign(canvas.style, { width: `${width}px`, height: `${height}px` });
    element.append(canvas);
    const picture = canvas.transferControlToOffscreen();
    const particles = tracks.map((track) => ({ ...drawingOf(track), motion: motionOf(track, duration) }));
    findPainter().postMessage({ picture, detail, particles, duration }, [picture]);
    return () => canvas.remove();
  }, []);
  return <View ref={place} style={StyleSheet.absoluteFill} />;
}

let painter: Worker | undefined;
function findPainter() {
  painter ??= new Worker(URL.createObjectURL(new Blob([PAINTER], { type: "text/javascript" })));
  return painter;
}

const PAINTER = `
const valueAt = (stops, now, column = 1) => {
  let next = 1;
  while (next < stops.length - 1 && stops[next][0] < now) next += 1;
  const [from, to] = [stops[next - 1], stops[next]];
  const share = Math.min(1, Math.max(0, (now - from[0]) / (to[0] - from[0])));
  return from[column] + (to[column] - from[column]) * share;
};

function paintParticle(brush, detail, now, { motion, pieces, width, height, unit }) {
  const { path, rotate, scale, scaleY, opacity } = motion;
  const size = scale ? valueAt(scale, now) : 1;
  brush.globalAlpha = opacity ? valueAt(opacity, now) : 1;
  if (size === 0 || brush.globalAlpha === 0) return;
  brush.setTransform(detail, 0, 0, detail, detail * valueAt(path, now), detail * valueAt(path, now, 2));
  if (rotate) brush.rotate((valueAt(rotate, now) * Math.PI) / 180);
  brush.scale(size * unit, size * unit * (scaleY ? valueAt(scaleY, now) : 1));
  brush.translate(-width / 2, -height / 2);
  for (const { outline, fill, stroke, strokeWidth } of pieces) {
    if (fill) {
      brush.fillStyle = fill;
      brush.fill(outline);
    }
    if (stroke) {
      brush.strokeStyle = stroke;
      brush.lineWidth = strokeWidth;
      brush.stroke(outline);
    }
  }
}

onmessage = ({ data: { picture, detail, particles, duration } }) => {
  const start = performance.now();
  const brush = picture.getContext("2d");
  brush.lineCap = "round";
  for (const { pieces } of particles) for (const piece of pieces) piece.outline = new Path2D(piece.d);
  const paint = () => {
    const now = (performance.now() - start) / duration;
    brush.resetTransform();
    brush.clearRect(0, 0, picture.width, picture.height);
    if (now > 1) return;
    for (const particle of particles) paintParticle(brush, detail, now, particle);
    requestAnimationFrame(paint);
  };
  paint();
};
`;
