/**
 * Shortens counts from 10,000 on to thousands; toFixed rounds, so 123,456 gives "123k" as miles,
 * "123.5k" as words.
 */
const inThousands = (value: number, digits: number) => `${(value / 1000).toFixed(digits)}k`;

/** "9,999", "12.3k", "123k" */
export const shortMiles = (miles: number) =>
  miles < 10_000 ? miles.toLocaleString() : inThousands(miles, miles < 100_000 ? 1 : 0);

/** "9,999", "123.5k" */
export const shortWords = (words: number) =>
  words < 10_000 ? words.toLocaleString() : inThousands(words, 1);
