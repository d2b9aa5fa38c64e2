/*
 * Gives each track a view of its own on the shared playback; the keys must be unique within the
 * list.
 */
import type { Playback } from "@/ui/moving/Played";
import { Particle } from "./Particle";
import type { ParticleTrack } from "./simulate";

interface ParticlesProps {
  playback: Playback;
  tracks: ParticleTrack[];
}

export const Particles = ({ playback, tracks }: ParticlesProps) =>
  tracks.map((track) => <Particle key={track.key} playback={playback} track={track} />);
