import { createTextReveal, type RevealInputs, type RevealPace } from "./textReveal";

const FRAME = 20;

/** Shows a text for a while; gives what can be read then. */
function readAlong(pace: RevealPace = {}) {
  const reveal = createTextReveal();
  const onComplete = jest.fn();
  let now = 1000;
  const show = (text: string, ms: number, frame = FRAME) => {
    const inputs: RevealInputs = { text, onComplete, ...pace };
    let shown = reveal.step(inputs, now);
    for (const end = now + ms; now < end; ) {
      now += frame;
      shown = reveal.step(inputs, now);
    }
    return text.slice(0, shown.solidLen);
  };
  return { reveal, show, onComplete };
}

test("a growing text goes on, another one begins anew, and each tells once when it is complete", () => {
  const { show, onComplete } = readAlong({ charsPerSecond: 10 });
  expect(show("", 500)).toBe("");
  expect(show("Hello there", 520)).toBe("Hello");
  expect(show("Hello there, you", 520)).toBe("Hello ther");
  expect(onComplete).not.toHaveBeenCalled();
  show("Hello there, you", 2000);
  show("Hello there, you", 500);
  expect(onComplete).toHaveBeenCalledTimes(1);
  expect(show("Goodbye", 220)).toBe("Go");
  // After the screen stood still, the time that went by counts.
  expect(show("Goodbye", 1000, 1000)).toBe("Goodbye");
  expect(onComplete).toHaveBeenCalledTimes(2);
});

test("a character of two units comes as one", () => {
  const { show, reveal } = readAlong({ charsPerSecond: 1 });
  expect(show("a🌊b", 2200)).toBe("a");
  expect(reveal.step({ text: "a🌊b" }, 0).leadingChar).toBe("🌊");
});

test("with a voice, the text waits for what has been spoken", () => {
  let spoken = 0;
  const { show } = readAlong({ getAudioPlayedMs: () => spoken * 80, getAudioCeilChars: () => spoken });
  const text = "I would like a cup of tea, please.";
  spoken = 7;
  expect(show(text, 2000)).toBe("I would");
  expect(show(text, 2000)).toBe("I would");
  spoken = 12;
  expect(show(text, 2000)).toBe("I would like");
});
