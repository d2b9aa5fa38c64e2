import type { MessageKey, Translator } from "@/i18n/messages";

const SECTIONS: Partial<Record<string, MessageKey>> = {
  sentence: "assessment_listening_section_sentence",
  dialogue: "assessment_listening_section_dialogue",
  dictation: "assessment_listening_section_dictation",
};

/** A section that the app does not know is shown as it came. */
export function sectionLabel(kind: string, t: Translator): string {
  const label = SECTIONS[kind];
  return label ? t(label) : kind;
}
