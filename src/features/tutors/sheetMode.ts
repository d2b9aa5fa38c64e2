import type { CustomPersona, VoicePersona } from "./personasApi";

/** What the tall sheet with the tutors' stage is opened for. */
export type TutorSheetMode<ShowcaseTutor extends string = string> =
  /** to hear how the tutors talk */
  { kind: "audition"; initialTutor: ShowcaseTutor } | TutorSwitchMode;

/** to choose whom to talk with; whoever opens the sheet does what it asks for */
export interface TutorSwitchMode {
  kind: "switch";
  /** of the tutor that the learner has */
  currentKey: string;
  personas: VoicePersona[];
  customPersonas: CustomPersona[];
  learningLanguage: string;
  supportLocale: string;
  /** A switch is on its way. */
  switching: boolean;
  /** how many tutors a learner may make; below 0: as many as they like */
  maxCustom: number;
  onConfirm(key: string): void;
  onAddCustom(): void;
  onEditCustom(tutor: CustomPersona): void;
  onDeleteCustom(id: string): void;
}
