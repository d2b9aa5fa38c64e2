/*
 * Holds the state of the manage sheet and the reducer that moves it from step to step. An opening
 * builds it afresh from the stored lexicons; edits then replace rows and set `isChanged`, which
 * decides at closing whether anything is saved. Steps that only open, fold or drag leave that mark
 * alone.
 */
import type { UserLexiconConfig } from "@/features/words/lexiconTypes";
import { applyWordbookColorSelection } from "@/features/words/wordbook/wordbookColors";
import { type AvailableLexicon, addedRow, type ManageSheetRow, movedTo, seedRow } from "./manageRow";

export interface ManageSheetState {
  rows: ManageSheetRow[];
  /**
   * Lets the sheet hide what was just added, since its list of available lexicons stays the same
   * meanwhile.
   */
  addedIds: number[];
  /** Something was changed, even if it was changed back. */
  isChanged: boolean;
  /** The lexicons whose settings and whose colours are open. */
  expandedId: number | null;
  swatchesId: number | null;
  draggedId: number | null;
}

export type ManageSheetStep =
  | { do: "open"; enabled: UserLexiconConfig[] }
  | { do: "toggleExpanded" | "toggleSwatches" | "drag"; id: number }
  | { do: "patch"; id: number; fields: Partial<ManageSheetRow> }
  | { do: "pickColor"; id: number; color: string }
  | { do: "add"; lexicon: AvailableLexicon }
  | { do: "move"; from: number; to: number }
  | { do: "letGo" }
  | { do: "handOver" };

export const openedWith = (enabled: UserLexiconConfig[]): ManageSheetState => ({
  rows: enabled.map(seedRow),
  addedIds: [],
  isChanged: false,
  expandedId: null,
  swatchesId: null,
  draggedId: null,
});

/** What the sheet shows after each step. Nothing leaves it before it closes. */
export function manageSheetAfter(state: ManageSheetState, step: ManageSheetStep): ManageSheetState {
  const { rows, expandedId, swatchesId } = state;
  switch (step.do) {
    case "open":
      return openedWith(step.enabled);
    case "toggleExpanded":
      // The colours fold along with any change of the open settings, so they do not stay open
      // under another row.
      return { ...state, expandedId: expandedId === step.id ? null : step.id, swatchesId: null };
    case "toggleSwatches":
      return { ...state, swatchesId: swatchesId === step.id ? null : step.id };
    case "patch":
      return {
        ...state,
        rows: rows.map((row) => (row.lexiconId === step.id ? { ...row, ...step.fields } : row)),
        isChanged: true,
      };
    case "pickColor": {
      const colored = applyWordbookColorSelection(rows, step.id, step.color);
      // Compares objects, not colours: applyWordbookColorSelection gives back the same object for
      // a row it did not change, so picking the same colour again does not count.
      const isChanged = state.isChanged || colored.some((row, place) => row !== rows[place]);
      return { ...state, rows: colored, isChanged, swatchesId: null };
    }
    // Goes to the end of the rows, and so gets the lowest priority.
    case "add":
      return {
        ...state,
        rows: [...rows, addedRow(step.lexicon)],
        addedIds: [...state.addedIds, step.lexicon.id],
        isChanged: true,
      };
    case "drag":
      // Folds everything, so that the rows are of like height while one is dragged.
      return { ...state, draggedId: step.id, expandedId: null, swatchesId: null };
    case "move":
      // A row dropped where it was gives back the same state and is no change. The drag itself
      // ends with "letGo", not here.
      return step.from === step.to
        ? state
        : { ...state, rows: movedTo(rows, step.from, step.to), isChanged: true };
    case "letGo":
      return { ...state, draggedId: null };
    // The rows stay, as the sheet still shows them while it closes.
    case "handOver":
      return { ...state, isChanged: false };
  }
}
