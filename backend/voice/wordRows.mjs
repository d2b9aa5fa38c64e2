// Which words follow each other, as a network for the recogniser: with it, somebody can say whatever they like.

/** How sure it is that a word is followed by one that followed it in the examples. */
const KEPT = 0.2;
/** Of a row ending anywhere. */
const ANY_END = 0.01;
/** How much the network counts against the sound. */
const WEIGHT = 5.2;

/** Counts the words of `rows`, each `{ words, weight }`, and what follows them; "" is the beginning and the end. */
function count(rows) {
  const words = new Map();
  const pairs = new Map();
  const add = (counts, key, weight) => counts.set(key, (counts.get(key) ?? 0) + weight);
  for (const { words: row, weight } of rows) {
    for (const word of row) add(words, word, weight);
    for (const [place, word] of [...row, ""].entries()) {
      const before = row[place - 1] ?? "";
      if (!pairs.has(before)) pairs.set(before, new Map());
      add(pairs.get(before), word, weight);
    }
  }
  return { words, pairs };
}

/** `module` is the recogniser's own, of which the decoder is made. Every word must be in its dictionary. */
export function expectRows(module, decoder, rows) {
  const { words, pairs } = count(rows);
  const logmath = module._decoder_logmath(decoder.cdecoder);
  const log = (chance) => Math.round(module._logmath_log(logmath, chance) * WEIGHT);

  function withText(text, use) {
    const bytes = new TextEncoder().encode(`${text}\0`);
    const place = module._malloc(bytes.length);
    module.HEAPU8.set(bytes, place);
    const result = use(place);
    module._free(place);
    return result;
  }

  // A place for the beginning, one from which every word can follow, one after each word, and the end.
  const anywhere = 1;
  const end = words.size + 2;
  const placeOf = new Map([["", 0], ...[...words.keys()].map((word, index) => [word, index + 2])]);
  const network = withText("rows", (name) => module._fsg_model_init(name, logmath, WEIGHT, end + 1));
  const ids = new Map();
  for (const word of words.keys()) {
    ids.set(
      word,
      withText(word, (text) => module._fsg_model_word_add(network, text)),
    );
  }

  const sumOf = (counts) => [...counts.values()].reduce((sum, weight) => sum + weight, 0);
  for (const [before, followers] of pairs) {
    const from = placeOf.get(before);
    const sum = sumOf(followers);
    const known = sum / (sum + KEPT * 3 * followers.size);
    for (const [word, weight] of followers) {
      const chance = log((known * weight) / sum);
      if (word) module._fsg_model_trans_add(network, from, placeOf.get(word), chance, ids.get(word));
      else {
        module._fsg_model_null_trans_add(network, from, 0, chance);
        module._fsg_model_null_trans_add(network, from, end, chance);
      }
    }
    module._fsg_model_null_trans_add(network, from, anywhere, log(1 - known));
  }
  const all = sumOf(words);
  for (const [word, weight] of words) {
    module._fsg_model_trans_add(network, anywhere, placeOf.get(word), log(weight / all), ids.get(word));
  }
  module._fsg_model_null_trans_add(network, anywhere, end, log(ANY_END));
  module._fsg_set_states(network, 0, end);
  if (module._decoder_set_fsg(decoder.cdecoder, network) < 0)
    throw new Error("The words cannot be expected.");
}
