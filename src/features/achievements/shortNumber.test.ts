/*
 * The format is picked before rounding, so 99,999 miles still get one decimal and become "100.0k".
 */
import { shortMiles, shortWords } from "./shortNumber";

test.each([
  [9999, "9,999", "9,999"],
  [10_000, "10.0k", "10.0k"],
  [99_999, "100.0k", "100.0k"],
  [123_456, "123k", "123.5k"],
  [1_234_567, "1235k", "1234.6k"],
])("%d miles are %s, as many words %s", (count, miles, words) => {
  expect([shortMiles(count), shortWords(count)]).toEqual([miles, words]);
});
