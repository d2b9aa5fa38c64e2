import type { FastifyReply, FastifyRequest } from "fastify";

/** 16-bit little-endian mono samples as a sound file. */
export function wavFile(samples: Buffer, sampleRate: number): Buffer {
  const header = Buffer.alloc(44);
  header.write("RIFF", 0);
  header.writeUInt32LE(36 + samples.length, 4);
  header.write("WAVEfmt ", 8);
  header.writeUInt32LE(16, 16);
  header.writeUInt16LE(1, 20);
  header.writeUInt16LE(1, 22);
  header.writeUInt32LE(sampleRate, 24);
  header.writeUInt32LE(sampleRate * 2, 28);
  header.writeUInt16LE(2, 32);
  header.writeUInt16LE(16, 34);
  header.write("data", 36);
  header.writeUInt32LE(samples.length, 40);
  return Buffer.concat([header, samples]);
}

/** Players ask for the part of a sound that they need: without parts they cannot jump. */
export function sendSound(
  { headers }: FastifyRequest,
  reply: FastifyReply,
  file: Buffer,
  type = "audio/wav",
) {
  reply.type(type).header("accept-ranges", "bytes");
  const range = /^bytes=(\d*)-(\d*)$/.exec(headers.range ?? "");
  if (!range?.[1] && !range?.[2]) return reply.send(file);
  const last = file.length - 1;
  const start = range[1] ? Number(range[1]) : Math.max(0, file.length - Number(range[2]));
  const end = range[1] && range[2] ? Math.min(Number(range[2]), last) : last;
  if (start > end) return reply.status(416).header("content-range", `bytes */${file.length}`).send();
  reply.status(206).header("content-range", `bytes ${start}-${end}/${file.length}`);
  return reply.send(file.subarray(start, end + 1));
}
