import { once } from "../library";
import { soundsOf } from "./phonetics";
import { commonWords } from "./wordMeanings";

const known = once(() => commonWords().map((word) => ({ word, sounds: soundsOf(word) })));
const found = new Map<string, string[]>();

/** Common words that are easily taken for this one, or said in its place: "ship" for "sheep". */
export function soundAlikes(word: string): string[] {
  let alikes = found.get(word);
  if (!alikes) {
    const sounds = soundsOf(word);
    const most = sounds.length < 5 ? 1 : 2;
    alikes = known()
      .filter((one) => one.sounds.length > 0 && sounds.length > 0)
      .filter((one) => Math.abs(one.sounds.length - sounds.length) <= most)
      .filter((one) => {
        const distance = distanceBetween(sounds, one.sounds);
        return distance > 0 && distance <= most;
      })
      .map((one) => one.word);
    found.set(word, alikes);
  }
  return alikes;
}

/** Sounds left out, added or exchanged. */
function distanceBetween(said: string[], meant: string[]): number {
  let row = meant.map((_, place) => place + 1);
  said.forEach((sound, line) => {
    let corner = line;
    let left = line + 1;
    row = row.map((above, place) => {
      left = Math.min(above + 1, left + 1, corner + (sound === meant[place] ? 0 : 1));
      corner = above;
      return left;
    });
  });
  return row.at(-1) ?? said.length;
}
