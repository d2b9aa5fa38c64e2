/*
 * Draws the field for an invite code with its look-up button, and below them the pod found or an
 * error. The useInviteCode hook holds the text and does the requests, and this component ties its
 * values and functions to the controls. The button and the search key of the keyboard start the
 * same look-up.
 */
import { StyleSheet, View } from "react-native";
import type { PodLabels } from "@/features/achievements/pods/labels";
import type { Id } from "@/features/achievements/pods/records";
import { IN_CAPITALS } from "@/platform/capitals";
import { spacing } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { Text } from "@/ui/controls/Text";
import { TextField } from "@/ui/controls/TextField";
import { PodPreviewCard } from "./PodPreviewCard";
import { useInviteCode } from "./useInviteCode";

interface InviteCodeProps {
  /**
   * Gets the pod's id as the join returned it, not the code that was typed.
   */
  onJoined: (podId: Id) => void;
  /**
   * For a field that appears in answer to a press, so that typing can begin at once.
   */
  autoFocus?: boolean;
  L: PodLabels;
}

/** Looks a pod up by the code that somebody has passed on, and joins it. */
export function InviteCode({ onJoined, autoFocus, L }: InviteCodeProps) {
  // The search key is not held back by canLookUp, so lookUp itself copes with an empty code or a
  // running request. A failed join leaves the preview in place, and then the card and the error
  // show together. The capitals style waits for text, which leaves the placeholder as it is
  // written.
  const { code, preview, error, isBusy, canLookUp, type, lookUp, join } = useInviteCode(onJoined, L);
  return (
    <View style={styles.all}>
      <View style={styles.row}>
        <TextField
          value={code}
          onChangeText={type}
          onSubmitEditing={lookUp}
          submitBehavior="submit"
          placeholder={L.inviteCodePlaceholder}
          autoCapitalize="characters"
          autoCorrect={false}
          autoFocus={autoFocus}
          returnKeyType="search"
          containerStyle={styles.field}
          style={code !== "" && IN_CAPITALS}
        />
        <AppButton
          title={L.lookup}
          disabled={!canLookUp}
          onPress={lookUp}
          style={!canLookUp && styles.disabled}
          containerStyle={styles.button}
        />
      </View>
      {preview ? <PodPreviewCard preview={preview} busy={isBusy} onJoin={join} L={L} /> : null}
      {error ? (
        <Text size="sm" color="danger" align="center" accessibilityLiveRegion="polite">
          {error}
        </Text>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  all: { alignSelf: "stretch", gap: 12 },
  row: { flexDirection: "row", alignItems: "center", gap: spacing.sm },
  field: { flex: 1 },
  button: { minHeight: 48, paddingVertical: 0 },
  disabled: { opacity: 0.5 },
});
