/*
 * Shows the recommendation preferences in a bottom sheet and saves them. The form subscribes to
 * the store held by its editor and draws a spinner, an error with retry, or the rows with a save
 * bar, depending on its state. Edits go from the rows to the editor; the save bar calls the
 * editor's `save`, and the sheet closes after that succeeds.
 */
import { useRef } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useStore } from "zustand";
import { failureMessage } from "@/data/failureMessage";
import { useLearningSpaceId } from "@/data/learningSpaceId";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { radius, spacing } from "@/theme/tokens";
import { keepFocus } from "@/ui/controls/keepFocus";
import { PrimaryBar } from "@/ui/controls/PrimaryBar";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { ErrorState } from "@/ui/ErrorState";
import { BottomSheet } from "@/ui/sheets/BottomSheet";
import { useIsOpen } from "@/ui/useIsOpen";
import { PreferenceRows } from "./PreferenceRows";
import { usePreferencesEditor } from "./usePreferencesEditor";

interface RecommendationSettingsSheetProps {
  visible: boolean;
  onClose: () => void;
  /** Refreshes what follows from the preferences. The sheet stays open until that has succeeded. */
  onSaved: () => Promise<void>;
}

/** What the learner wants to be recommended. Each opening starts from what the server has. */
export function RecommendationSettingsSheet({ visible, ...form }: RecommendationSettingsSheetProps) {
  const { t, locale } = useMobileCoreI18n();
  // Together with the locale this makes up the form's key: when either changes, React mounts a new
  // form instead of carrying the old one's state over to another space or language.
  const spaceId = useLearningSpaceId();
  return (
    <BottomSheet visible={visible} onClose={form.onClose} title={t("recommend_pref_title")} avoidKeyboard>
      <PreferencesForm key={`${spaceId} ${locale}`} {...form} spaceId={spaceId} />
    </BottomSheet>
  );
}

interface PreferencesFormProps extends Omit<RecommendationSettingsSheetProps, "visible"> {
  spaceId: number;
}

function PreferencesForm({ spaceId, onClose, onSaved }: PreferencesFormProps) {
  const { t } = useMobileCoreI18n();
  // `onSaved` is handed to the editor, not called in this component: the form just waits for
  // `save` to tell how it went.
  const editor = usePreferencesEditor(spaceId, onSaved);
  const { preferences, customLength, isLoading, isSaving, isStored, failure } = useStore(editor.form);

  // Lets an unfolded row be scrolled to the top. The card of rows comes first in the scrolled
  // content, so a row's place in the card can serve as the offset.
  const rows = useRef<ScrollView>(null);
  // A ref rather than a plain value, because `handleSave` reads it after waiting; a value captured
  // at the press would be out of date by then.
  const isOpen = useIsOpen();

  async function handleSave() {
    // Whoever closed the sheet meanwhile may have opened it again.
    if ((await editor.save()) && isOpen.current) onClose();
  }

  // Falsy while nothing has failed. It is used in two places: as the error title when there are no
  // preferences to show, and above the save bar when there are.
  const message = failure && failureMessage(failure.error, t(failure.text));
  if (isLoading) return <Spinner style={styles.loading} />;
  // Without preferences there is nothing to edit, so the retry opens the editor anew. Once they
  // are there, a failure leaves the rows in place with the choices still visible.
  if (!preferences) {
    return (
      <View style={styles.loading}>
        <ErrorState title={message} retryLabel={t("core_retry")} onRetry={editor.open} />
      </View>
    );
  }
  // While saving, the rows take no touches and the bar is disabled, so a second save cannot be
  // started from it. The bar's title puts saving first, then `isStored`, which turns it into a
  // retry; a press runs `handleSave` in either case.
  return (
    <View {...keepFocus} style={styles.form}>
      <ScrollView
        ref={rows}
        keyboardShouldPersistTaps="handled"
        style={[styles.rows, isSaving && styles.locked]}
        contentContainerStyle={styles.content}
      >
        <PreferenceRows
          preferences={preferences}
          customLength={customLength}
          editor={editor}
          onUnfolded={(top) => rows.current?.scrollTo({ y: top })}
        />
        <Text size="xs" color="textSecondary" lineFactor={1.4} style={styles.note}>
          {t("recommend_pref_save_note")}
        </Text>
      </ScrollView>
      <View style={styles.footer}>
        {message ? (
          <Text size="sm" color="dangerText" accessibilityRole="alert" style={styles.note}>
            {message}
          </Text>
        ) : null}
        <PrimaryBar
          title={t(isSaving ? "recommend_pref_saving" : isStored ? "core_retry" : "recommend_pref_save")}
          disabled={isSaving}
          onPress={handleSave}
        />
      </View>
    </View>
  );
}

/**
 * `form` and `rows` may shrink, so a long list scrolls within the sheet while the footer keeps its
 * place below. `rows` does not grow, which keeps the footer close under a short list.
 */
const styles = StyleSheet.create({
  loading: { minHeight: 240, justifyContent: "center" },
  form: { flexShrink: 1, paddingHorizontal: spacing.lg },
  // As round as the card that it holds, wherever it ends.
  rows: { flexShrink: 1, flexGrow: 0, borderRadius: radius.lg },
  content: { gap: spacing.md },
  footer: { gap: spacing.md, paddingTop: spacing.md, paddingBottom: spacing.sm },
  // What is changed while the rest is being saved would be lost.
  locked: { pointerEvents: "none" },
  note: { marginHorizontal: spacing.xs },
});
