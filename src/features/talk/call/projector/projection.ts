export interface Projection {
  /** Somebody wants to see the board. */
  isOn: boolean;
  /** the page in front; the plan's is the first when there is a plan */
  page: number;
  /** What it has been told of last. */
  seenEpoch: number;
  wasVisible: boolean;
  hadPlan: boolean;
}

export interface ProjectedBoards {
  slideCount: number;
  hasPlan: boolean;
  newSlideEpoch: number;
  /** The tutor's board is up. */
  isVisible: boolean;
}

export const pageCountOf = ({ slideCount, hasPlan }: ProjectedBoards): number =>
  slideCount + (hasPlan ? 1 : 0);

const lastPage = (boards: ProjectedBoards) => Math.max(0, pageCountOf(boards) - 1);

export const beginProjection = (boards: ProjectedBoards): Projection => ({
  isOn: boards.slideCount > 0,
  page: lastPage(boards),
  seenEpoch: boards.newSlideEpoch,
  wasVisible: boards.isVisible,
  hadPlan: boards.hasPlan,
});

/**
 * A new slide switches the projector on and comes to the front, a board that is taken down switches it off. The same
 * projection when nothing has changed.
 */
export function followBoards(known: Projection, boards: ProjectedBoards): Projection {
  const { newSlideEpoch, slideCount, isVisible, hasPlan } = boards;
  // The count begins anew with each conversation.
  const isNewSlide = newSlideEpoch !== known.seenEpoch && slideCount > 0;
  const isTakenDown = known.wasVisible && !isVisible;
  // The plan's page comes and goes before all slides, and the one in front stays there.
  const samePage = Math.max(0, known.page + Number(hasPlan) - Number(known.hadPlan));
  const page = isNewSlide ? lastPage(boards) : Math.min(samePage, lastPage(boards));
  const isOn = (known.isOn || isNewSlide) && !isTakenDown;
  const isSame =
    isOn === known.isOn &&
    page === known.page &&
    newSlideEpoch === known.seenEpoch &&
    isVisible === known.wasVisible &&
    hasPlan === known.hadPlan;
  return isSame ? known : { isOn, page, seenEpoch: newSlideEpoch, wasVisible: isVisible, hadPlan: hasPlan };
}
