/*
 * Offers a button that adds the looked-up word to the wordbook, and puts a notice in its place
 * once that has worked. A single status carries the flow: a press sets it to adding, success to
 * added, and a failure back to idle so that the learner can try again. Cached words are refreshed
 * after the server has accepted the word.
 */
import { useNavigation } from "@react-navigation/native";
import { useQueryClient } from "@tanstack/react-query";
import Check from "lucide-react-native/icons/check";
import Plus from "lucide-react-native/icons/plus";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { showFailure } from "@/data/showFailure";
import { WORD_STATUS_LABELS } from "@/features/words/types";
import { refreshWords } from "@/features/words/wordCache";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { LiveView } from "@/platform/liveRegion";
import { withFailureReport } from "@/services/diagnostics/withFailureReport";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { Text } from "@/ui/controls/Text";
import { addWordFromDictionary } from "./api";

/**
 * Names the action in failure reports. `as const` keeps the literal types, where plain strings
 * would widen to `string`.
 */
const ADDING = {
  category: "api",
  errorCode: "SEARCH_ADD_WORD_FAILED",
  operation: "search_add_word",
  screen: "Search",
} as const;

/** Keeps a word that the learner has looked up. */
export function AddToWordbook({ word }: { word: string }) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { isFocused } = useNavigation();
  const queryClient = useQueryClient();
  // Belongs to the mounted component and not to `word`: a parent that shows another word in the
  // same place needs a new `key` to get the button back.
  const [status, setStatus] = useState<"idle" | "adding" | "added">("idle");

  async function handleAdd() {
    setStatus("adding");
    try {
      // The catch below relies on the error coming through `withFailureReport`; were it swallowed
      // there, the word would show as added.
      await withFailureReport(ADDING, () => addWordFromDictionary(word));
      setStatus("added");
      refreshWords(queryClient);
    } catch (error) {
      setStatus("idle");
      // Focus is asked for when the request fails, not when it was sent, so somebody who has left
      // the search meanwhile sees no alert.
      if (isFocused()) showFailure(t("core_error"), error, t("search_error_generic"));
    }
  }

  // Nothing leads back from here, so the same word cannot be added twice from one mounted button.
  if (status === "added") {
    return (
      <LiveView style={styles.added}>
        <Check size={20} strokeWidth={2.5} color={colors.accentDark} />
        <Text weight="bold" color="accentDark">
          {`${t("search_added")} · ${t(WORD_STATUS_LABELS.learning)}`}
        </Text>
      </LiveView>
    );
  }
  return (
    <View style={styles.area}>
      <AppButton
        title={t("search_add_to_wordbook")}
        leftIcon={<Plus size={20} strokeWidth={2.5} color={colors.textInverse} />}
        loading={status === "adding"}
        hapticFeedback="success"
        onPress={() => void handleAdd()}
        containerStyle={styles.button}
      />
      <Text size="xs" color="textSecondary" align="center" lineFactor={1.5}>
        {t("search_source_note")}
      </Text>
    </View>
  );
}

/**
 * Shared by the button and the notice that follows it, so that the one takes over the other's
 * height.
 */
const HEIGHT = 54;

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    area: { gap: 10, marginTop: 6 },
    button: { minHeight: HEIGHT, borderRadius: radius.full },
    added: {
      minHeight: HEIGHT,
      flexDirection: "row",
      alignItems: "center",
      justifyContent: "center",
      gap: 8,
      marginTop: 6,
      borderRadius: radius.full,
      backgroundColor: colors.accentSubtle,
    },
  });
