/** What the pages of one call, or one audition, are given to go on from. */
export interface AvatarAssetCall {
  readonly id: string;
  /** The loader is asked once. A failure counts as nothing. */
  read(key: string, load: () => Promise<string | null>): Promise<string | null>;
  /** A state in use is pinned: a page that begins anew within the call gets it, whatever is stored meanwhile. */
  remember(key: string, json: string): void;
}

let made = 0;

export function createAvatarAssetCall(prefix = "call"): AvatarAssetCall {
  const states = new Map<string, Promise<string | null>>();
  made += 1;
  return {
    id: `${prefix}:avatar-call-${made}`,
    read(key, load) {
      const known = states.get(key) ?? load().catch(() => null);
      states.set(key, known);
      return known;
    },
    remember(key, json) {
      const state = JSON.parse(json);
      if (state.active) states.set(key, Promise.resolve(JSON.stringify({ ...state, callPinned: true })));
    },
  };
}
