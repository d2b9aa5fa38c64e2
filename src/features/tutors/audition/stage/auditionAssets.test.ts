/*
 * Runs lists of actions through the reducer, starting from the initial state, and compares which
 * parts of the presentation end up shown. Together the cases fix the rules for failures, retries
 * and late reports.
 */
import {
  type AuditionAssetAction,
  type AuditionAssetState,
  auditionAssetReducer,
  auditionPresentation,
  initialAuditionAssets,
} from "./auditionAssets";

/**
 * Reports belong to attempt 0 unless told otherwise, which is what makes a report sent after a
 * retry a late one.
 */
const report = (
  resource: "model" | "image",
  status: "loading" | "ready" | "failed",
  attempt = 0,
): AuditionAssetAction => ({ type: "status", attempt, resource, status });
const retry: AuditionAssetAction = { type: "retry", hasModel: true, hasImage: true };

/**
 * Keeps the names of the flags that are true, in the order auditionPresentation lists them. The
 * expected arrays must follow that order: "placeholder" before "loading" or "retry".
 */
const shownOf = (state: AuditionAssetState) =>
  Object.entries(auditionPresentation(state))
    .filter(([, isShown]) => isShown)
    .map(([name]) => name);

// Losing the model alone still gives "loading", because the image hasn't settled; "retry" needs
// both to be done.
test.each<[string, AuditionAssetAction[], string[]]>([
  ["at first", [], ["placeholder", "loading"]],
  ["with a poster", [report("image", "ready")], ["image", "loading"]],
  ["alive before its poster", [report("model", "ready")], ["model"]],
  ["alive and lost again", [report("model", "ready"), report("model", "failed")], ["placeholder", "loading"]],
  ["with a poster only", [report("image", "ready"), report("model", "failed")], ["image", "retry"]],
  ["without anything", [report("image", "failed"), report("model", "failed")], ["placeholder", "retry"]],
  ["failed for good", [report("model", "failed"), report("model", "ready")], ["placeholder", "loading"]],
  ["tried again", [report("model", "failed"), retry, report("model", "ready")], ["placeholder", "loading"]],
  ["tried again and alive", [report("model", "failed"), retry, report("model", "ready", 1)], ["model"]],
])("a tutor %s", (_name, actions, shown) => {
  expect(shownOf(actions.reduce(auditionAssetReducer, initialAuditionAssets(true, true)))).toEqual(shown);
});

// An unavailable image can't become ready, so the report is ignored and there is nothing to retry
// either.
test("somebody without a picture is only a silhouette", () => {
  expect(
    shownOf(auditionAssetReducer(initialAuditionAssets(false, false), report("image", "ready"))),
  ).toEqual(["placeholder"]);
});
