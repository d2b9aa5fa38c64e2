/*
 * Shows the form for a new pod and sends it off. What is entered lives in local state, with
 * slogan, emblem and language filled in from the start. Submitting trims the texts, sends the
 * request and passes the id of the new pod to the parent. The busy flag of that run shows as
 * loading on the button.
 */
import Dices from "lucide-react-native/icons/dices";
import { useState } from "react";
import { View } from "react-native";
import { createPod } from "@/features/achievements/pods/api";
import type { PodLabels } from "@/features/achievements/pods/labels";
import { PodModalShell } from "@/features/achievements/pods/PodModalShell";
import type { Id } from "@/features/achievements/pods/records";
import { randomSloganFrom } from "@/features/achievements/pods/slogans";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { IconTouchTarget } from "@/ui/controls/IconTouchTarget";
import { PrimaryBar } from "@/ui/controls/PrimaryBar";
import { Text } from "@/ui/controls/Text";
import { useOneAtATime } from "@/ui/useOneAtATime";
import { LimitedField } from "./LimitedField";
import { EmblemPicker, LangPicker } from "./pickers";

interface CreatePodModalProps {
  emblemOptions: string[];
  /**
   * Serves the first slogan as well as the dice button, which passes the present slogan along with
   * the pool.
   */
  sloganPool: string[];
  onClose: () => void;
  /**
   * Runs after the pod has been made. Nothing here calls onClose at that point, so closing the
   * modal falls to the parent.
   */
  onCreated: (id: Id) => void;
  L: PodLabels;
}

export function CreatePodModal({ emblemOptions, sloganPool, onClose, onCreated, L }: CreatePodModalProps) {
  const { colors } = useTheme();
  const [name, setName] = useState("");
  // Passed as a function so that the draw happens on the first render alone; a direct call would
  // draw again on later renders and discard the result.
  const [slogan, setSlogan] = useState(() => randomSloganFrom(sloganPool));
  // The first offer is preselected; without offers the emblem is an empty string.
  const [emblem, setEmblem] = useState(emblemOptions[0] ?? "");
  // Becomes an empty string when the chip for any language is picked.
  const [languageCode, setLanguageCode] = useState("en");
  const [intro, setIntro] = useState("");
  const [isSubmitting, run] = useOneAtATime();

  const submit = () =>
    run(async () => {
      // Trimming waits until now because a setter that trimmed would swallow the space typed
      // between two words.
      const request = {
        name: name.trim(),
        intro: intro.trim(),
        slogan: slogan.trim(),
        emblem,
        languageCode,
      };
      // A rejected request turns into undefined, so onCreated needs a pod in hand to run, and the
      // form keeps what was typed for another try.
      const created = await createPod(request).catch(() => undefined);
      if (created) onCreated(created.id);
    });

  // A name of blanks alone leaves the create button disabled, while slogan and intro may be empty.
  return (
    <PodModalShell title={L.createTitle} onClose={onClose}>
      <View style={{ gap: spacing.md }}>
        <LimitedField label={L.podName} limit={64} value={name} onChange={setName} />
        <View>
          <Text size="sm" weight="semibold" style={{ marginBottom: spacing.sm }}>
            {L.slogan}
            <Text size="xs" color="textSecondary">
              {` · ${L.sloganHint}`}
            </Text>
          </Text>
          <View style={{ flexDirection: "row", alignItems: "center", gap: spacing.sm }}>
            <LimitedField
              accessibilityLabel={L.slogan}
              limit={64}
              value={slogan}
              onChange={setSlogan}
              containerStyle={{ flex: 1 }}
            />
            <IconTouchTarget
              accessibilityLabel={L.rollSlogan}
              onPress={() => setSlogan(randomSloganFrom(sloganPool, slogan))}
              style={{ backgroundColor: colors.controlFill }}
            >
              <Dices size={20} color={colors.textPrimary} />
            </IconTouchTarget>
          </View>
        </View>
        <EmblemPicker label={L.emblem} options={emblemOptions} value={emblem} onChange={setEmblem} />
        <LangPicker value={languageCode} onChange={setLanguageCode} L={L} />
        <LimitedField label={L.podIntro} limit={128} multiline value={intro} onChange={setIntro} />
        <PrimaryBar
          title={L.create}
          disabled={!name.trim()}
          whenDisabled="dimmed"
          loading={isSubmitting}
          onPress={submit}
        />
      </View>
    </PodModalShell>
  );
}
