import { CelebrationHost } from "./CelebrationHost";
import { CelebrationOverlayHost } from "./CelebrationOverlayHost";
import { TaskRevealHost } from "./TaskRevealHost";

/** Everything that celebrates over the screens. It goes with the account, and takes what it knows of it along. */
export function CelebrationHosts() {
  return (
    <>
      <TaskRevealHost />
      <CelebrationOverlayHost />
      <CelebrationHost />
    </>
  );
}
