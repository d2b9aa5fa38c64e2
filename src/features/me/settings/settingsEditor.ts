import { createStore } from "zustand/vanilla";
import type { UserSettings } from "@/services/userSettings";

interface Choice {
  values: UserSettings;
  isAccepted: boolean;
}

/**
 * The settings as a screen shows them: what the server knows, with the learner's choices on top from the moment they
 * are made. A choice that the server refuses goes away alone; the others stay, in whatever order the answers come.
 */
export function createSettingsEditor(
  known: UserSettings,
  save: (change: UserSettings) => Promise<UserSettings>,
) {
  let base = known;
  let choices: Choice[] = [];
  const shown = createStore<UserSettings>(() => known);

  function show() {
    while (choices[0]?.isAccepted) {
      base = { ...base, ...choices[0].values };
      choices = choices.slice(1);
    }
    shown.setState(Object.assign({}, base, ...choices.map(({ values }) => values)), true);
  }

  function receive(record: UserSettings) {
    base = { ...base, ...record };
    show();
  }

  return {
    shown,
    receive,
    /** Fails when the server refuses; the choice is gone from the record by then. */
    async change(change: UserSettings, alsoShown: UserSettings = {}) {
      const choice: Choice = { values: { ...change, ...alsoShown }, isAccepted: false };
      choices = [...choices, choice];
      show();
      try {
        const answer = await save(change);
        choice.isAccepted = true;
        receive(answer);
      } catch (error) {
        choices = choices.filter((one) => one !== choice);
        show();
        throw error;
      }
    },
  };
}
