import type { ComponentProps } from "react";
import { useBlackboardStore } from "@/features/talk/board/boardStore";
import type { CelebrationPreview } from "@/features/talk/call/celebration/createInCallCelebration";
import { InCallCelebration } from "@/features/talk/call/celebration/InCallCelebration";
import { LearningPlanBoardSheet } from "@/features/talk/call/plan/LearningPlanBoardSheet";
import { ProjectorBoardDock } from "@/features/talk/call/projector/ProjectorBoardDock";
import type { RealtimeSessionHandle } from "@/features/talk/call/session/callHandle";
import { useLearningPlanStore } from "@/features/tutors/planStore";
import type { AvatarCallLayout } from "@/features/tutors/tutorFace/avatarCallLayout";

interface CallBoardProps
  extends Pick<ComponentProps<typeof ProjectorBoardDock>, "textScale" | "onProjectionChange" | "resize"> {
  session: RealtimeSessionHandle;
  layout: AvatarCallLayout;
  projector: { width: number; height: number };
  celebration?: CelebrationPreview;
}

/** What the tutor shows, and the plan that the two go through. */
export function CallBoard({ session, layout, projector, celebration, ...board }: CallBoardProps) {
  const { slides, newSlideEpoch, board: current } = useBlackboardStore();
  // Board and sheet get one and the same list: each takes what it has read out of the store.
  const { changeEvents, consumeChangeEventsThrough } = useLearningPlanStore();
  const { planBoard, planBoardOpen, setPlanBoardOpen, sendBoardAnswer } = session;
  const plan = planBoard?.plan ?? null;
  const known = {
    plan,
    lessons: planBoard?.lessons ?? [],
    lessonProgressCurrent: (plan?.lessonProgress ?? planBoard?.lessonProgress)?.current,
    currentLessonId: plan?.currentLessonId ?? planBoard?.currentLessonId,
    onConsumeChangesThrough: consumeChangeEventsThrough,
  };
  return (
    <>
      <ProjectorBoardDock
        {...board}
        {...known}
        slides={slides}
        newSlideEpoch={newSlideEpoch}
        currentBoardVisible={current?.visible ?? false}
        planChangeEvents={changeEvents}
        onOpenPlanSheet={() => setPlanBoardOpen(true)}
        onAnswer={sendBoardAnswer}
        screenRect={layout.board}
        deviceAnchor={layout.projectorAnchor}
        classicDevice={projector}
      />
      <LearningPlanBoardSheet
        {...known}
        visible={planBoardOpen}
        onClose={() => setPlanBoardOpen(false)}
        changes={changeEvents}
      />
      <InCallCelebration preview={celebration} />
    </>
  );
}
