/**
 * Holds one short sample text for each of a few languages and serves it in two steps: one function
 * picks the sample for a learner's language, the other flattens its parts into single words that
 * each carry their highlight flag. The parts have no spaces at their edges, so whoever shows the
 * words has to put the gaps back.
 */
interface SamplePart {
  t: string;
  /** One of the learner's words. */
  hl?: true;
}

interface SampleArticle {
  title: string;
  parts: SamplePart[];
}

/** What an article around three saved words looks like, in each learning language. */
export const SAMPLE_ARTICLES: Record<string, SampleArticle> = {
  en: {
    title: "The Harbour After the Storm",
    parts: [
      { t: "The wind dropped before dawn, and the" },
      { t: "harbour", hl: true },
      { t: "lay still again. An old man hung his" },
      { t: "lantern", hl: true },
      { t: "on the mast and went to" },
      { t: "mend", hl: true },
      { t: "the nets." },
    ],
  },
  es: {
    title: "El puerto después de la tormenta",
    parts: [
      { t: "El viento se calmó antes del alba y el" },
      { t: "puerto", hl: true },
      { t: "volvió a quedar en silencio. Un viejo colgó su" },
      { t: "farol", hl: true },
      { t: "del mástil y se sentó a" },
      { t: "remendar", hl: true },
      { t: "las redes." },
    ],
  },
  fr: {
    title: "Le port après la tempête",
    parts: [
      { t: "Le vent est tombé avant l’aube et le" },
      { t: "port", hl: true },
      { t: "a retrouvé son calme. Un vieil homme a pendu sa" },
      { t: "lanterne", hl: true },
      { t: "au mât, puis il s’est mis à" },
      { t: "réparer", hl: true },
      { t: "les filets." },
    ],
  },
  it: {
    title: "Il porto dopo la tempesta",
    parts: [
      { t: "Il vento è calato prima dell’alba e il" },
      { t: "porto", hl: true },
      { t: "è tornato tranquillo. Un vecchio ha appeso la sua" },
      { t: "lanterna", hl: true },
      { t: "all’albero e si è messo a" },
      { t: "rammendare", hl: true },
      { t: "le reti." },
    ],
  },
  pt: {
    title: "O porto depois da tempestade",
    parts: [
      { t: "O vento acalmou antes do amanhecer e o" },
      { t: "porto", hl: true },
      { t: "voltou a ficar quieto. Um velho pendurou a sua" },
      { t: "lanterna", hl: true },
      { t: "no mastro e foi" },
      { t: "remendar", hl: true },
      { t: "as redes." },
    ],
  },
};

export function sampleFor(learningLanguage: string): SampleArticle {
  const code = learningLanguage.trim().toLowerCase();
  // "es-MX" becomes "es-mx" and then "es". The whole code is looked up before its first part, so
  // an entry for a region would win over its language; with neither found, as for "de" or "",
  // English is shown.
  const [language = ""] = code.split("-");
  return (SAMPLE_ARTICLES[code] ?? SAMPLE_ARTICLES[language] ?? SAMPLE_ARTICLES.en) as SampleArticle;
}

/**
 * A part's flag goes to every word in it, so a highlighted part of two words would count as two.
 * Punctuation stays on its word, as in "nets.".
 */
export const wordsOf = ({ parts }: SampleArticle) =>
  parts.flatMap(({ t, hl = false }) =>
    t
      .split(/\s+/)
      .filter(Boolean)
      .map((word) => ({ word, isHighlighted: hl })),
  );
