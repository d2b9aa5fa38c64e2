import { useEffect, useState } from "react";
import { accountMark, signedInAccount } from "@/data/signedInAccount";
import { onSignOutCleanUp } from "@/data/signOut";
import { createStoredRecord } from "@/data/storedRecord";
import { keyValueStore } from "@/platform/storage/keyValueStore";
import { isRecord } from "@/services/isRecord";

interface Texts {
  title: string;
  content: string;
}

interface Draft extends Texts {
  /** The content that the fields were opened with: the draft is a change of this one only. */
  of: string;
}

const NOTHING: Texts = { title: "", content: "" };

const isDraft = (value: unknown): value is Draft =>
  isRecord(value) && [value.title, value.content, value.of].every((text) => typeof text === "string");

const drafts = createStoredRecord(keyValueStore, "selvano_article_drafts", isDraft);
void drafts.load();
onSignOutCleanUp(async ({ isByHand }) => {
  if (isByHand) return drafts.clear();
  if (!signedInAccount()) return;
  await drafts.load();
  const own = placeOf("");
  for (const [place] of drafts.all()) if (!place.startsWith(own)) drafts.remove(place);
});

// Two pages of a browser may have two accounts, and one store.
const placeOf = (form: string) => `${accountMark()} ${form}`;

/** What was typed in this place last time, unless it was stored, or emptied by hand. */
function findDraft(place: string, opened: Texts): Texts {
  const draft = drafts.get(place);
  const isOpen = draft?.of === opened.content && (draft.title + draft.content).trim() !== "";
  return isOpen ? { title: draft.title, content: draft.content } : opened;
}

/** The texts of a form for an article. What is typed is there again when the form is opened next. */
export function useArticleDraft(form: string, given: Texts = NOTHING) {
  const [opened] = useState(given);
  const place = placeOf(form);
  const [texts, setTexts] = useState(() => findDraft(place, opened));

  useEffect(() => {
    // After a cold start the device may answer later than the form opens.
    void drafts.load().then(() => setTexts((shown) => (shown === opened ? findDraft(place, opened) : shown)));
  }, [place, opened]);

  return {
    ...texts,
    change(part: Partial<Texts>) {
      const next = { ...texts, ...part };
      setTexts(next);
      drafts.set(place, { ...next, of: opened.content });
    },
    /** The texts have been stored. They stay in the form. */
    forget: () => drafts.set(place, { ...NOTHING, of: "" }),
  };
}
