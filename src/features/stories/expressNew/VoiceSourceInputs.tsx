/*
 * Two thin variants of the voice flow, which leave recording and correcting to
 * VoiceTranscriptCapture and supply the hint, the language label, the options shown in review and
 * the kind of order. Each keeps its options in its own call of useExpressOptions, and combines
 * them with the transcript only when the capture component reports a submit.
 */
import { View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { spacing } from "@/theme/tokens";
import { GenerationOptions, RegisterSelector, RewriteModeSelector } from "./GenerationOptions";
import type { SourceInputProps } from "./InputParts";
import { useExpressOptions } from "./useExpressOptions";
import { VoiceTranscriptCapture } from "./VoiceTranscriptCapture";

/** Something said in the learner's own language, to be read in the other. */
export function VoiceNativeSourceInput({ onSubmit, submitting }: SourceInputProps) {
  const { t } = useMobileCoreI18n();
  const choices = useExpressOptions();
  // Read during render, so the submit callback sends the values that the two selectors currently
  // show. The recording's duration, which the capture component also hands over, is not put into
  // the order.
  const { rewriteMode, register } = choices.options;
  return (
    <VoiceTranscriptCapture
      hint={t("express_voice_native_hint")}
      spokenLanguageLabel={t("express_voice_native_spoken_label")}
      submitting={submitting}
      onSubmit={({ transcript }) =>
        onSubmit(choices.order("voice_native", { transcript, rewriteMode, register }))
      }
      reviewExtras={
        <View style={{ gap: spacing.md }}>
          <RewriteModeSelector
            value={rewriteMode}
            onChange={(mode) => choices.change({ rewriteMode: mode })}
            disabled={submitting}
          />
          <RegisterSelector
            value={register}
            onChange={(tone) => choices.change({ register: tone })}
            disabled={submitting}
          />
          <GenerationOptions choices={choices} disabled={submitting} />
        </View>
      }
    />
  );
}

/** Something said in the language that is learned, to be told how it sounded. */
export function VoiceTargetSourceInput({ onSubmit, submitting }: SourceInputProps) {
  const { t } = useMobileCoreI18n();
  // The order gets the transcript alone, without rewrite mode or register, and so neither selector
  // is offered in review; the general options remain.
  const choices = useExpressOptions();
  return (
    <VoiceTranscriptCapture
      hint={t("express_voice_target_hint")}
      spokenLanguageLabel={t("express_voice_target_spoken_label")}
      submitting={submitting}
      onSubmit={({ transcript }) => onSubmit(choices.order("voice_target", { transcript }))}
      reviewExtras={<GenerationOptions choices={choices} disabled={submitting} />}
    />
  );
}
