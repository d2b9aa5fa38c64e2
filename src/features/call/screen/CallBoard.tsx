/*
 * Joins the stores for boards and plan changes with the running session and hands the result to
 * the dock that draws it. Nothing is kept here: answers and the opening of the plan go back to the
 * session, consumed changes to the plan store.
 */
import type { ComponentProps } from "react";
import { ProjectorBoardDock } from "@/features/call/projector/ProjectorBoardDock";
import type { RealtimeSessionHandle } from "@/features/call/session/callHandle";
import { useBlackboardStore } from "@/features/practiceSession/boardStore";
import type { AvatarCallLayout } from "@/features/tutorFace/avatarCallLayout";
import { useLearningPlanStore } from "@/features/tutors/planStore";

/**
 * These three props take their types from the dock and pass through untouched, so a change there
 * carries over.
 */
interface CallBoardProps
  extends Pick<ComponentProps<typeof ProjectorBoardDock>, "textScale" | "onProjectionChange" | "resize"> {
  session: RealtimeSessionHandle;
  layout: AvatarCallLayout;
  projector: { width: number; height: number };
}

/** What the tutor shows, and the plan that the two go through. */
export function CallBoard({ session, layout, projector, ...board }: CallBoardProps) {
  const { slides, newSlideEpoch, board: current } = useBlackboardStore();
  const { changeEvents, consumeChangeEventsThrough } = useLearningPlanStore();
  const { planBoard, setPlanBoardOpen, sendBoardAnswer } = session;
  // Without a plan the dock gets null and no lessons. Where both have a value, the plan's own
  // progress and lesson come before those of the plan board.
  const plan = planBoard?.plan ?? null;
  return (
    <ProjectorBoardDock
      {...board}
      slides={slides}
      newSlideEpoch={newSlideEpoch}
      currentBoardVisible={current?.visible ?? false}
      plan={plan}
      lessons={planBoard?.lessons ?? []}
      lessonProgressCurrent={(plan?.lessonProgress ?? planBoard?.lessonProgress)?.current}
      currentLessonId={plan?.currentLessonId ?? planBoard?.currentLessonId}
      planChangeEvents={changeEvents}
      onConsumeChangesThrough={consumeChangeEventsThrough}
      onOpenPlanSheet={() => setPlanBoardOpen(true)}
      onAnswer={sendBoardAnswer}
      screenRect={layout.board}
      deviceAnchor={layout.projectorAnchor}
      classicDevice={projector}
    />
  );
}
