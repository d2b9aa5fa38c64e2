/*
 * Draws the settings of one pod. The owner gets a form for the pod's own fields; everybody gets
 * the feed switch, a row for adding a pod when canAdd allows it, and one last button that disbands
 * or leaves. Only the form talks to the server itself, through updatePod, while the other actions
 * go out through callbacks. It edits a copy of the pod, compares that with the detail it was given
 * and sends just the fields that differ. A finished save ends in onSaved, a save with nothing to
 * send in onClose, and a failed one in a message above the save bar.
 */
import ChevronRight from "lucide-react-native/icons/chevron-right";
import CirclePlus from "lucide-react-native/icons/circle-plus";
import LogOut from "lucide-react-native/icons/log-out";
import Trash2 from "lucide-react-native/icons/trash-2";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { failureMessage } from "@/data/failureMessage";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { PrimaryBar } from "@/ui/controls/PrimaryBar";
import { Switch } from "@/ui/controls/Switch";
import { Text } from "@/ui/controls/Text";
import { useOneAtATime } from "@/ui/useOneAtATime";
import { updatePod } from "./api";
import { LimitedField } from "./entry/LimitedField";
import { EmblemPicker, LangPicker } from "./entry/pickers";
import type { PodLabels } from "./labels";
import { PodModalShell } from "./PodModalShell";
import type { PodCreateRequest, PodDetail } from "./records";

interface PodSettingsModalProps {
  detail: PodDetail;
  emblemOptions: string[];
  /**
   * Runs opposite to the switch, which is drawn on when this is false. The value handed to
   * onToggleFeedPrivacy has to be negated before it can serve as an opt-out, such as
   * setFeedPrivacy takes.
   */
  feedOptOut: boolean;
  /** The learner may be in one more pod. */
  canAdd: boolean;
  onOpenAdd: () => void;
  /** Takes what the switch now says: whether the learner's news is shown. */
  onToggleFeedPrivacy: (value: boolean) => void;
  onClose: () => void;
  /**
   * Called once updatePod has succeeded. The form does not call onClose as well, so closing after
   * a save is up to this callback.
   */
  onSaved: () => void;
  onDisband: () => void;
  onLeave: () => void;
  L: PodLabels;
}

export function PodSettingsModal(props: PodSettingsModalProps) {
  const { detail, feedOptOut, canAdd, onOpenAdd, onToggleFeedPrivacy, onClose, L } = props;
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { isOwner } = detail;
  // Icon, colour, title and callback of the last button all hang on isOwner and have to change
  // together. The capital letter matters: JSX takes a lowercase tag for the name of a built-in
  // element, not for a variable.
  const End = isOwner ? Trash2 : LogOut;
  const endColor = isOwner ? colors.danger : colors.textSecondary;
  return (
    <PodModalShell title={L.settingsTitle} onClose={onClose}>
      {isOwner ? <OwnerFields {...props} /> : null}
      <View style={[styles.row, isOwner && styles.divided]}>
        <Text size="sm" lineFactor={1.4} style={{ flex: 1 }}>
          {L.feedPrivacyLabel}
        </Text>
        <Switch label={L.feedPrivacyLabel} value={!feedOptOut} onValueChange={onToggleFeedPrivacy} />
      </View>
      {canAdd ? (
        <AnalyticsPressable
          accessibilityRole="button"
          onPress={onOpenAdd}
          style={dimsWhenPressed([styles.row, styles.divided])}
        >
          <CirclePlus size={20} color={colors.accentDark} />
          <ControlText style={styles.rowText}>{L.joinOrCreate}</ControlText>
          <ChevronRight size={18} color={colors.textTertiary} />
        </AnalyticsPressable>
      ) : null}
      <View style={[styles.divided, styles.last]}>
        <AnalyticsPressable
          accessibilityRole="button"
          onPress={isOwner ? props.onDisband : props.onLeave}
          style={dimsWhenPressed([styles.end, isOwner && styles.danger])}
        >
          <End size={18} color={endColor} />
          <ControlText style={[styles.endText, { color: endColor }]}>
            {isOwner ? L.confirmDisbandTitle : L.confirmLeaveTitle}
          </ControlText>
        </AnalyticsPressable>
      </View>
    </PodModalShell>
  );
}

/**
 * The form edits the same fields that a new pod is made from, so one type serves for the state,
 * for the pickers' keys and for what is sent.
 */
type Look = PodCreateRequest;

/** What is different now, each field as it is sent. */
function changesOf(detail: PodDetail, look: Look): Partial<Look> {
  const { name, intro, slogan, emblem, languageCode } = look;
  // Texts are trimmed before they are compared, so " Orcas " against a stored "Orcas" is no
  // change. Emblem and language come from pickers and are taken as they are.
  const now: Look = { name: name.trim(), intro: intro.trim(), slogan: slogan.trim(), emblem, languageCode };
  // An emptied slogan or intro counts as a change and is sent as an empty string. An emptied name
  // is dropped, so a pod cannot lose its name this way. If only the slogan was edited, the result
  // holds the slogan alone; if nothing was, it is an empty object.
  const isChanged = ([field, value]: [string, string]) =>
    value !== detail[field as keyof Look] && (field !== "name" || value !== "");
  return Object.fromEntries(Object.entries(now).filter(isChanged));
}

function OwnerFields({ detail, emblemOptions, onClose, onSaved, L }: PodSettingsModalProps) {
  // The detail is read on the first render only, so a newer one does not overwrite what is being
  // typed. The whole record lands in the state, which is why changesOf picks its five fields by
  // name instead of spreading it.
  const [look, setLook] = useState<Look>(detail);
  const [error, setError] = useState("");
  const [isSaving, run] = useOneAtATime();
  // Builds a handler for one field. It works from the state before it, so two changes in the same
  // render do not lose each other.
  const change = (field: keyof Look) => (value: string) =>
    setLook((before) => ({ ...before, [field]: value }));

  function save() {
    const changes = changesOf(detail, look);
    // Saving an untouched form closes it without a request.
    if (Object.keys(changes).length === 0) return onClose();
    run(async () => {
      // Takes away the message of an earlier try, so it does not stand there while the new one
      // runs.
      setError("");
      try {
        await updatePod(detail.id, changes);
      } catch (failure) {
        // The return keeps onSaved from running after a failure; what was typed stays in the state
        // for another try.
        return setError(failureMessage(failure, L.saveFailed));
      }
      onSaved();
    });
  }

  return (
    <View style={{ gap: spacing.md, marginBottom: spacing.md }}>
      <LimitedField label={L.podName} limit={64} value={look.name} onChange={change("name")} />
      <EmblemPicker
        label={L.emblem}
        options={emblemOptions}
        value={look.emblem}
        onChange={change("emblem")}
      />
      <LangPicker value={look.languageCode} onChange={change("languageCode")} L={L} />
      <LimitedField label={L.slogan} limit={64} value={look.slogan} onChange={change("slogan")} />
      <LimitedField label={L.podIntro} limit={128} multiline value={look.intro} onChange={change("intro")} />
      {error ? (
        <Text size="sm" color="danger" accessibilityLiveRegion="polite">
          {error}
        </Text>
      ) : null}
      <PrimaryBar
        title={L.save}
        disabled={!look.name.trim()}
        whenDisabled="dimmed"
        loading={isSaving}
        onPress={save}
      />
    </View>
  );
}

/**
 * The danger border adds the hex digits 55 to the colour as its alpha, a third of full strength
 * (85 of 255). That works only while colors.danger is a six-digit hex colour.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    row: { minHeight: 56, flexDirection: "row", alignItems: "center", gap: 12, paddingVertical: spacing.sm },
    divided: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
    rowText: { flex: 1, fontSize: typography.fontSize.sm, color: colors.textPrimary },
    last: { paddingTop: spacing.md },
    end: {
      minHeight: 48,
      flexDirection: "row",
      alignItems: "center",
      justifyContent: "center",
      gap: spacing.sm,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: radius.full,
    },
    danger: { borderColor: `${colors.danger}55` },
    endText: { fontSize: typography.fontSize.sm, fontWeight: typography.fontWeight.semibold },
  });
