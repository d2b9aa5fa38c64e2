import type { TutorSheetMode } from "@/features/tutors/sheetMode";
import { TutorSwitchSheet } from "@/features/tutors/tutorSwitch/TutorSwitchSheet";
import { AuditionStageSheet } from "./AuditionStageSheet";
import type { ShowcaseTutorId } from "./showcase";

interface TutorAuditionSheetProps {
  mode: TutorSheetMode<ShowcaseTutorId>;
  onClose: () => void;
  /** told who stands on the stage */
  onTutorChange?: (personaKey: string) => void;
}

/** A stage on which tutors can be heard, alone or above the list to choose from. */
export const TutorAuditionSheet = ({ mode, ...props }: TutorAuditionSheetProps) =>
  mode.kind === "switch" ? (
    <TutorSwitchSheet mode={mode} {...props} />
  ) : (
    <AuditionStageSheet initialTutor={mode.initialTutor} {...props} />
  );
