import type { Translator } from "./messages";

const HEADING =
  /^([ \t]*(?:[-*•][ \t]+)?)(personal[ _-]+facts?|learning[ _-]+preferences?)(?=[ \t]*[:：])/gim;

/** Tutors write about a learner under headings that are always English; here they get the interface's language. */
export const localizeLearnerPortrait = (portrait: string, t: Translator) =>
  portrait.replace(HEADING, (_, indent: string, heading: string) => {
    const isFacts = heading.toLowerCase().startsWith("personal");
    return indent + t(isFacts ? "profile_portrait_personal_facts" : "core_learning_preferences");
  });
