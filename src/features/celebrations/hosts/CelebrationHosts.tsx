import { CelebrationHost } from "./CelebrationHost";

/** Everything that celebrates over the screens. It goes with the account, and takes what it knows of it along. */
export function CelebrationHosts() {
  return <CelebrationHost />;
}
