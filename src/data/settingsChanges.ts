import type { UserSettings } from "@/services/userSettings";
import { onSignOutCleanUp } from "./signOut";

type Field = keyof UserSettings;

interface Request {
  sentAt: number;
  answeredAt: number;
}

export const LEARNING_SPACE_FIELDS: Field[] = [
  "currentLearningSpace",
  "currentLearningSpaceId",
  "activeLearningSpaceId",
  "resolvedLearningSpaceId",
  "defaultLearningSpaceId",
  "learningLanguage",
  "supportLocale",
  "effectiveSupportLocale",
  "proficiencyLevel",
  "englishLevel",
];

/** What the server works out anew when a choice changes. */
const CONSEQUENCES: Partial<Record<Field, Field[]>> = {
  uiLocale: ["effectiveUiLocale"],
  supportLocale: LEARNING_SPACE_FIELDS,
  learningLanguage: LEARNING_SPACE_FIELDS,
  proficiencyLevel: ["englishLevel", "currentLearningSpace"],
  taskIntensity: ["resolvedTaskIntensity"],
};

const lastChange = new Map<Field, Request>();
let moment = 0;

onSignOutCleanUp(() => lastChange.clear());

/**
 * Settings travel in requests that overtake each other, and each answer is the whole record. What another request
 * changed while this one was on its way, its answer does not know yet.
 */
export function beginSettingsRequest(changed: Field[] = []) {
  moment += 1;
  const request: Request = { sentAt: moment, answeredAt: Number.POSITIVE_INFINITY };
  for (const field of changed) {
    for (const one of [field, ...(CONSEQUENCES[field] ?? [])]) lastChange.set(one, request);
  }
  const isKnown = (field: Field) => {
    const change = lastChange.get(field);
    return !change || change === request || change.answeredAt < request.sentAt;
  };
  return {
    withoutNewerChanges: (answer: UserSettings): UserSettings =>
      Object.fromEntries(Object.entries(answer).filter(([field]) => isKnown(field as Field))),
    end() {
      moment += 1;
      request.answeredAt = moment;
    },
  };
}
