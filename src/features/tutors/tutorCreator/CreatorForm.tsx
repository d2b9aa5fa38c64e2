/*
 * Lays out the fields for a tutor's name, description and face inside the shared step frame. It
 * holds no state: what is typed or picked goes up through onChange as a partial draft, and the new
 * values come back as props. Whether the draft may be sent is decided by the parent too. Editing
 * changes the label of the main button, adds a hint above the fields and locks the faces.
 */
import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { LiveView } from "@/platform/liveRegion";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { TextField } from "@/ui/controls/TextField";
import { AvatarGrid } from "./AvatarGrid";
import { CreatorStep } from "./CreatorStep";

/** What a learner says of a tutor. */
export interface TutorDraft {
  /**
   * Kept just as typed, spaces included; the parent trims it when it checks and sends the draft.
   */
  name: string;
  description: string;
  /**
   * A key of the avatar catalogue, which the grid compares with its tiles.
   */
  avatarKey: string;
}

interface CreatorFormProps {
  draft: TutorDraft;
  /**
   * Gets only the field that changed, such as { name: "Ada" }, so the parent has to merge it into
   * the draft and not replace the draft with it.
   */
  onChange: (change: Partial<TutorDraft>) => void;
  /** The tutor exists, and keeps its face. */
  isEditing: boolean;
  /**
   * False disables the main button; the form itself gives no reason for it.
   */
  canSubmit: boolean;
  /** why the last attempt came to nothing */
  error: string;
  onSubmit: () => void;
  /**
   * Sits on the back button, which stays enabled whatever the draft holds.
   */
  onCancel: () => void;
}

const LONGEST_NAME = 20;
/**
 * Serves both as the limit of the field and as the right side of the counter. The counter takes
 * the untrimmed text, so " Calm. " shows as 7/1000.
 */
const LONGEST_DESCRIPTION = 1000;

export function CreatorForm({
  draft,
  onChange,
  isEditing,
  canSubmit,
  error,
  onSubmit,
  onCancel,
}: CreatorFormProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  // The error goes in as the notice and not among the fields, so that it stands next to the
  // buttons. It sits in a live region because it turns up without the learner moving to it. An
  // empty string leaves no box behind.
  return (
    <CreatorStep
      back={{ label: t("core_cancel"), onPress: onCancel }}
      next={{
        label: t(
          isEditing ? "core_voice_update_custom_mentor_action" : "core_voice_create_custom_mentor_action",
        ),
        disabled: !canSubmit,
        onPress: onSubmit,
      }}
      notice={
        error ? (
          <LiveView style={styles.error}>
            <Text size="sm" color="dangerText" align="center" lineFactor={1.4}>
              {error}
            </Text>
          </LiveView>
        ) : null
      }
    >
      {isEditing ? (
        <View style={styles.hint}>
          <Text size="sm" color="warningText" lineFactor={1.4}>
            {t("core_voice_custom_edit_avatar_hint")}
          </Text>
        </View>
      ) : null}
      <TextField
        label={t("core_voice_custom_name_label")}
        placeholder={t("core_voice_custom_name_placeholder")}
        maxLength={LONGEST_NAME}
        value={draft.name}
        onChangeText={(name) => onChange({ name })}
      />
      <View>
        <TextField
          label={t("core_voice_custom_description_label")}
          placeholder={t("core_voice_custom_description_placeholder")}
          multiline
          maxLength={LONGEST_DESCRIPTION}
          value={draft.description}
          onChangeText={(description) => onChange({ description })}
          style={styles.description}
        />
        <View style={styles.below}>
          <Text size="xs" color="gray500" lineFactor={1.4} style={styles.help}>
            {t("core_voice_custom_description_help")}
          </Text>
          <Text size="xs" color="gray500" lineFactor={1.4} style={styles.count}>
            {`${draft.description.length}/${LONGEST_DESCRIPTION}`}
          </Text>
        </View>
      </View>
      <View style={styles.faces}>
        <Text size="sm" weight="semibold">
          {t("core_voice_custom_avatar_label")}
        </Text>
        <AvatarGrid
          value={draft.avatarKey}
          isFixed={isEditing}
          onPick={(avatarKey) => onChange({ avatarKey })}
        />
        <Text size="xs" color="gray500" lineFactor={1.4}>
          {t("core_voice_custom_avatar_help")}
        </Text>
      </View>
    </CreatorStep>
  );
}

/**
 * Shared by the text and the height of its field: 4 * 22 makes the description 88 high, room for
 * four lines whatever the font's own line height would be.
 */
const LINE_HEIGHT = 22;

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    hint: {
      padding: 12,
      borderWidth: 1,
      borderColor: colors.warningBorder,
      borderRadius: radius.md,
      backgroundColor: colors.warningSubtle,
    },
    description: { height: 4 * LINE_HEIGHT, lineHeight: LINE_HEIGHT },
    below: { flexDirection: "row", gap: spacing.md, marginTop: 6 },
    help: { flex: 1 },
    count: { fontVariant: ["tabular-nums"] },
    faces: { gap: spacing.sm },
    error: { padding: 12, borderRadius: radius.md, backgroundColor: colors.dangerSubtle },
  });
