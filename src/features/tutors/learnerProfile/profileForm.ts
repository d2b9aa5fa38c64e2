import { fetchLearningProfile, saveLearningProfile } from "@/features/tutors/api";
import {
  type LearningProfile,
  normalizeLearningProfile,
  normalizeLearningProfileResponse,
} from "@/features/tutors/voiceRecords";

/** What one tutor knows of the learner. The learner changes the profile; the rest is the tutor's memory. */
export interface ProfileForm extends LearningProfile {
  topics: string[];
  weakItems: string[];
}

const UNKNOWN: LearningProfile = { ...normalizeLearningProfile({}), feedback_locale: "en" };

export const profileOf = (personaKey: string) => ({
  async load(): Promise<ProfileForm> {
    const answer = await fetchLearningProfile(personaKey);
    // An answer without a profile has come as it was sent.
    const { session_topics: topics, weak_items: weakItems } =
      normalizeLearningProfileResponse(answer).learning_memory;
    return { ...UNKNOWN, ...answer?.profile, topics, weakItems };
  },
  async store(form: ProfileForm): Promise<ProfileForm> {
    const saved = (await saveLearningProfile(form, personaKey))?.profile ?? form;
    const { communication_language, supportedCommunicationLanguages } = saved;
    return { ...form, communication_language, supportedCommunicationLanguages };
  },
});
