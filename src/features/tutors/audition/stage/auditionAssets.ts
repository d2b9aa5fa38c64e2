type AssetStatus = "unavailable" | "loading" | "ready" | "failed";

/** Of one tutor on the stage: the living tutor, and the picture that stands in. */
export interface AuditionAssetState {
  /** counts the learner's retries */
  attempt: number;
  model: AssetStatus;
  image: AssetStatus;
}

export type AuditionAssetAction =
  | { type: "retry"; hasModel: boolean; hasImage: boolean }
  | {
      type: "status";
      /** the one that the report belongs to */
      attempt: number;
      resource: "model" | "image";
      status: "loading" | "ready" | "failed";
    };

export const AUDITION_MODEL_TIMEOUT_MS = 45_000;
export const AUDITION_IMAGE_TIMEOUT_MS = 12_000;

export const initialAuditionAssets = (hasModel: boolean, hasImage: boolean): AuditionAssetState => ({
  attempt: 0,
  model: hasModel ? "loading" : "unavailable",
  image: hasImage ? "loading" : "unavailable",
});

/** What has failed stays so until the learner tries again; what was ready never loads again. */
export function auditionAssetReducer(
  state: AuditionAssetState,
  action: AuditionAssetAction,
): AuditionAssetState {
  if (action.type === "retry") {
    return { ...initialAuditionAssets(action.hasModel, action.hasImage), attempt: state.attempt + 1 };
  }
  const { attempt, resource, status } = action;
  const before = state[resource];
  const isNews = before === "loading" ? status !== "loading" : before === "ready" && status === "failed";
  return attempt === state.attempt && isNews ? { ...state, [resource]: status } : state;
}

/** What the learner sees of it. */
export function auditionPresentation({ model, image }: AuditionAssetState) {
  const hasModel = model === "ready";
  const hasImage = !hasModel && image === "ready";
  const isLoading = !hasModel && (model === "loading" || image === "loading");
  return {
    model: hasModel,
    image: hasImage,
    placeholder: !hasModel && !hasImage,
    loading: isLoading,
    retry: !hasModel && !isLoading && (model === "failed" || image === "failed"),
  };
}
