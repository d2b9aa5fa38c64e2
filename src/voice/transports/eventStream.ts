/*
 * Turns the body of a streamed answer into envelopes and tells a listener of them as soon as their
 * lines are complete. Bytes become text, text becomes lines, and a line either names an event,
 * which is kept for the data after it, or carries data, which is parsed and handed on at once. The
 * unfinished line and the event name belong to one reader made for one answer, so two answers
 * cannot mix.
 */
import { isRecord } from "@/services/isRecord";
import type { RtviEnvelope } from "@/voice/protocol";
import type { StreamingResponse } from "@/voice/transport";

interface StreamListener {
  onEnvelope(envelope: RtviEnvelope): void;
  onError?(cause: unknown): void;
}

/** Reads lines that come in pieces, cut anywhere. Each data line is a message of its own. */
function createLineReader({ onEnvelope, onError }: StreamListener) {
  let rest = "";
  let event = "message";

  function readData(text: string) {
    let data: unknown;
    try {
      data = JSON.parse(text);
    } catch {
      return;
    }
    if (!isRecord(data)) return;
    // An error that has a `type` is an envelope like others; only an untyped one goes to
    // `onError`.
    if (event === "error" && !("type" in data)) onError?.(data);
    else onEnvelope(data as unknown as RtviEnvelope);
  }

  function readLine(ended: string) {
    const line = ended.replace(/\r$/, "");
    if (line === "") event = "message";
    else if (line.startsWith("event: ")) event = line.slice(7).trim();
    else if (line.startsWith("data: ")) readData(line.slice(6));
  }

  return {
    add(text: string) {
      const lines = (rest + text).split("\n");
      // The last piece has no line break yet and waits for the next text; it is empty when the
      // text ended in one.
      rest = lines.pop() ?? "";
      for (const line of lines) readLine(line);
    },
    end() {
      if (rest) readLine(rest);
      rest = "";
    },
  };
}

/** Hands on the messages of an answer while it streams in, and resolves at its end. */
export async function consumeEventStream(
  response: StreamingResponse,
  listener: StreamListener,
): Promise<void> {
  const lines = createLineReader(listener);
  if (response.body) {
    const decoder = new TextDecoder();
    const reader = response.body.getReader();
    for (;;) {
      const { done, value } = await reader.read();
      if (done) break;
      // A character may be cut between two chunks; `stream` makes the decoder keep its first bytes
      // for the next call.
      lines.add(decoder.decode(value, { stream: true }));
    }
    lines.add(decoder.decode());
  } else {
    const text = await response.text().catch(() => "");
    if (!text) throw new Error("SSE response has no readable body");
    lines.add(text);
  }
  lines.end();
}
