/*
 * Shows one quote at a time from a bundled list, beginning at a random one and moving on every
 * five seconds. The index drives everything: a timer advances it, the quote is looked up by it,
 * and its change restarts the fade. A translation stands under the English text when the interface
 * language has one.
 */
import { useEffect, useState } from "react";
import { Animated, Easing, type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { BALANCED } from "@/features/words/review/card/HighlightedSentence";
import { Text } from "@/ui/controls/Text";
import { timing, useAnimatedValue } from "@/ui/motion";
import { spokenIn } from "@/ui/spokenIn";
import DEFAULT_DAILY_QUOTES from "./quotes.json";

export interface DailyQuote {
  id: string;
  en: string;
  zh: string;
  author: string;
  /** by the code of the interface language */
  textI18n: Record<string, string>;
}

const QUOTE_ROTATE_MS = 5000;

/** The quote in the interface language; empty where the English one is enough or all there is. */
export function resolveQuoteTranslation({ textI18n, zh }: DailyQuote, locale: string): string {
  if (!locale || locale === "en") return "";
  // Chinese locales without their own entry use the zh field: "zh-TW" falls back to it, while "fr"
  // without an entry gives an empty string and so no second line.
  return textI18n[locale] || (locale.startsWith("zh") ? zh : "");
}

interface LoadingQuoteProps {
  locale: string;
  style?: StyleProp<ViewStyle>;
}

/** Something to read while one waits. */
export function LoadingQuote({ locale, style }: LoadingQuoteProps) {
  const quotes: DailyQuote[] = DEFAULT_DAILY_QUOTES;
  // The initialiser runs only on mount, so later renders do not pick again. With an empty list the
  // index is 0 and the quote undefined, which leaves the box empty.
  const [index, setIndex] = useState(() => Math.floor(Math.random() * quotes.length));
  const opacity = useAnimatedValue(0);
  const quote = quotes[index];

  useEffect(() => {
    // Without quotes the remainder by zero would turn the index into NaN.
    if (quotes.length === 0) return;
    // The updater form takes the current index, so the timer need not be restarted at each quote.
    // After the last quote it returns to 0.
    const timer = setInterval(() => setIndex((shown) => (shown + 1) % quotes.length), QUOTE_ROTATE_MS);
    return () => clearInterval(timer);
  }, [quotes]);

  // Each new quote fades in.
  useEffect(() => {
    // The same animated value serves each quote and is still at 1 from the last fade, so it has to
    // go back to 0 first.
    opacity.setValue(0);
    const fade = timing(opacity, { toValue: 1, duration: 350, easing: Easing.inOut(Easing.ease) });
    fade.start();
    // Stops a fade that is still running when the next quote comes or the component unmounts.
    return () => fade.stop();
  }, [opacity, index]);

  const translation = quote && resolveQuoteTranslation(quote, locale);
  return (
    <View style={[styles.box, style]}>
      {quote ? (
        <Animated.View style={[styles.quote, { opacity }]}>
          <Text
            {...spokenIn("en")}
            color="textSecondary"
            align="center"
            style={[BALANCED, styles.english]}
          >{`“${quote.en}”`}</Text>
          {translation ? (
            <Text color="textTertiary" align="center" style={styles.translation}>
              {translation}
            </Text>
          ) : null}
          <Text color="textTertiary" align="center" style={styles.author}>{`— ${quote.author}`}</Text>
        </Animated.View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { width: "100%", minHeight: 96, alignItems: "center", justifyContent: "center" },
  quote: { alignItems: "center", gap: 8 },
  english: { fontStyle: "italic", fontSize: 15, lineHeight: 23 },
  translation: { fontSize: 13, lineHeight: 20 },
  author: { fontSize: 12 },
});
