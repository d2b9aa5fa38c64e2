import { useEffect, useState } from "react";
import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";

interface FormState<Fields> {
  /** As the server has them. There is nothing to edit before it has told them. */
  saved?: Fields;
  /** What the learner has changed since. */
  edits: Partial<Fields>;
  isLoading: boolean;
  isSaving: boolean;
  failure?: "load" | "save";
}

interface Services<Fields> {
  load: () => Promise<Fields>;
  /** `changes` are the fields that differ from what the server has. It resolves to what it has now. */
  store: (fields: Fields, changes: Partial<Fields>) => Promise<Fields>;
  /** The form in which fields are compared and sent. */
  tidy?: (fields: Fields) => Fields;
}

/** A field that is absent is as good as an empty one. */
const textOf = (value: unknown) => JSON.stringify(value ?? "");

function fieldsWhere<Fields extends object>(fields: Fields, isWanted: (key: keyof Fields) => boolean) {
  const entries = Object.entries(fields).filter(([key]) => isWanted(key as keyof Fields));
  return Object.fromEntries(entries) as Partial<Fields>;
}

/** A form that is stored when the learner says so. What is typed while it is on its way stays. */
export function createSavedForm<Fields extends object>({
  load,
  store,
  tidy = (fields) => fields,
}: Services<Fields>) {
  const state = createStore<FormState<Fields>>(() => ({ edits: {}, isLoading: true, isSaving: false }));
  let latestLoad = 0;

  function changesOf({ saved, edits }: FormState<Fields>): Partial<Fields> {
    if (!saved) return {};
    const before = tidy(saved);
    const now = tidy({ ...saved, ...edits });
    return fieldsWhere(now, (key) => textOf(now[key]) !== textOf(before[key]));
  }

  const isChanged = (form: FormState<Fields>) => Object.keys(changesOf(form)).length > 0;

  return {
    state,
    isChanged,

    async load() {
      latestLoad += 1;
      const own = latestLoad;
      state.setState({ isLoading: true, failure: undefined });
      const outcome = await load().then(
        (saved) => ({ saved, edits: {} }),
        () => ({ failure: "load" as const }),
      );
      if (own === latestLoad) state.setState({ ...outcome, isLoading: false });
    },

    edit: (change: Partial<Fields>) => state.setState(({ edits }) => ({ edits: { ...edits, ...change } })),

    /** Whether the server has all that the form shows. */
    async save(): Promise<boolean> {
      const { saved, edits, isLoading, isSaving } = state.getState();
      if (!saved || isLoading || isSaving) return false;
      const sent = { ...saved, ...edits };
      state.setState({ isSaving: true, failure: undefined });
      try {
        const stored = await store(tidy(sent), changesOf(state.getState()));
        state.setState(({ edits: latest }) => ({
          saved: stored,
          edits: fieldsWhere(latest as Fields, (key) => latest[key] !== sent[key]),
        }));
        return !isChanged(state.getState());
      } catch {
        state.setState({ failure: "save" });
        return false;
      } finally {
        state.setState({ isSaving: false });
      }
    },
  };
}

export type SavedForm<Fields extends object> = ReturnType<typeof useSavedForm<Fields>>;

/** The form of one opening of a screen; it is loaded anew when the language of its texts changes. */
export function useSavedForm<Fields extends object>(
  services: Services<Fields>,
  locale?: string,
  isReady = true,
) {
  const [form] = useState(() => createSavedForm(services));
  const state = useStore(form.state);
  useEffect(() => {
    if (isReady) void form.load();
  }, [form, locale, isReady]);
  const { saved, edits, isLoading, isSaving, failure } = state;
  return {
    fields: saved && { ...saved, ...edits },
    isChanged: form.isChanged(state),
    isLoading,
    isSaving,
    failure,
    load: form.load,
    edit: form.edit,
    save: form.save,
  };
}
