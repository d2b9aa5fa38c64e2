/*
 * Maps showcase tutors to the bundled animated pictures that StagePictures lays over the poster,
 * one table for standing idle and one for speaking.
 */
import type { ImageSourcePropType } from "react-native";
import type { ShowcaseTutorId } from "./showcase";

/** Moving pictures of the tutors, for as long as the living ones are not there. */
export const TUTOR_MOTION: Partial<Record<ShowcaseTutorId, { stageIdle: ImageSourcePropType }>> = {
  savage: { stageIdle: require("@/assets/tutor-stage/savage-stage-idle.webp") },
  quirky: { stageIdle: require("@/assets/tutor-stage/quirky-stage-idle.webp") },
  jasmine: { stageIdle: require("@/assets/tutor-stage/jasmine-stage-idle.webp") },
  kai: { stageIdle: require("@/assets/tutor-stage/kai-stage-idle.webp") },
};

/**
 * Complete by its type, unlike the idle table: a new showcase tutor doesn't compile without a
 * speaking picture, while a missing idle one, as for aarav, is allowed.
 */
export const TUTOR_STAGE_SPEAK: Record<ShowcaseTutorId, ImageSourcePropType> = {
  savage: require("@/assets/tutor-stage/savage-stage-speaking.webp"),
  quirky: require("@/assets/tutor-stage/quirky-stage-speaking.webp"),
  jasmine: require("@/assets/tutor-stage/jasmine-stage-speaking.webp"),
  kai: require("@/assets/tutor-stage/kai-stage-speaking.webp"),
  aarav: require("@/assets/tutor-stage/aarav-stage-speaking.webp"),
};
