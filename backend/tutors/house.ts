import { type Account, part } from "../world";

/** The tutors that everybody can talk with. */
export const HOUSE = [
  {
    key: "jasmine",
    display_name: "Jasmine",
    tagline: "Warm companion — cheers you on",
    taglineZh: "温暖陪伴，一直为你打气",
    trait_preset: "warm",
    accent: "American accent",
    accentZh: "美式口音 · 女声",
  },
  {
    key: "kai",
    display_name: "Kai",
    tagline: "Strict & sharp — no wasted words",
    taglineZh: "严格干脆，不说一句废话",
    trait_preset: "strict",
    accent: "British accent",
    accentZh: "英式口音 · 男声",
  },
  {
    key: "savage",
    display_name: "Savage",
    tagline: "Sharp-tongued — brutal but it works",
    taglineZh: "毒舌犀利，话狠但管用",
    trait_preset: "savage",
    accent: "American accent",
    accentZh: "美式口音 · 男声",
  },
  {
    key: "quirky",
    display_name: "Quirky",
    tagline: "Playfully clever — learn with laughs",
    taglineZh: "古灵精怪，边笑边学",
    trait_preset: "quirky",
    accent: "American accent",
    accentZh: "美式口音 · 女声",
  },
];

/** A tutor that the learner has made. */
export interface OwnTutor {
  key: string;
  displayName: string;
  styleDescription: string;
  targetLanguage: string;
  generatedTemplate: string;
  summary: string;
  summaryZh?: string;
  voiceId: string;
  previewText: string;
  avatarKey: string;
  status: "ready";
  createdAt: string;
  updatedAt: string;
  /** of the request that made it: sent again, it makes no second one */
  requestKey?: string;
}

export const ownTutorsOf = (account: Account) => part<OwnTutor[]>(account, "ownTutors", () => []);

/** Whom the learner talks with. */
export const chosenTutor = (account: Account) => part(account, "chosenTutor", () => ({ key: "jasmine" }));

/** Undefined for somebody who is no tutor of this learner. */
export const tutorName = (account: Account, key: string): string | undefined =>
  HOUSE.find((tutor) => tutor.key === key)?.display_name ??
  ownTutorsOf(account).find((tutor) => tutor.key === key)?.displayName;
