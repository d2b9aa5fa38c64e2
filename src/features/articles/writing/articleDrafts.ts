import { useEffect, useState } from "react";
import { createIdempotencyKey } from "@/data/http";
import { createUnfinished } from "@/data/unfinished";
import { isRecord } from "@/services/isRecord";

interface Texts {
  title: string;
  content: string;
}

interface Draft extends Texts {
  /** The content that the fields were opened with: the draft is a change of this one only. */
  of: string;
  /** Under which these very texts were sent to be stored. */
  key?: string;
}

const NOTHING: Texts = { title: "", content: "" };

const isDraft = (value: unknown): value is Draft =>
  isRecord(value) && [value.title, value.content, value.of].every((text) => typeof text === "string");

const drafts = createUnfinished("selvano_article_drafts", isDraft);

/** What was typed in this form last time, unless it was stored, or emptied by hand. */
function findDraft(form: string, opened: Texts): Texts {
  const draft = drafts.get(form);
  const isOpen = draft?.of === opened.content && (draft.title + draft.content).trim() !== "";
  return isOpen ? { title: draft.title, content: draft.content } : opened;
}

/** The texts of a form for an article. What is typed is there again when the form is opened next. */
export function useArticleDraft(form: string, given: Texts = NOTHING) {
  const [opened] = useState(given);
  const [texts, setTexts] = useState(() => findDraft(form, opened));

  useEffect(() => {
    // After a cold start the device may answer later than the form opens.
    void drafts.load().then(() => setTexts((shown) => (shown === opened ? findDraft(form, opened) : shown)));
  }, [form, opened]);

  return {
    ...texts,
    change(part: Partial<Texts>) {
      const next = { ...texts, ...part };
      setTexts(next);
      drafts.set(form, { ...next, of: opened.content });
    },
    /** Also when the answer was lost and the app was closed meanwhile, a text is stored once. */
    keyToStore(): string {
      const draft = drafts.get(form);
      const isSame = draft?.title === texts.title && draft.content === texts.content;
      const key = (isSame && draft.key) || createIdempotencyKey();
      drafts.set(form, { ...texts, of: opened.content, key });
      return key;
    },
    /** The texts have been stored. They stay in the form. */
    forget: () => drafts.set(form, { ...NOTHING, of: "" }),
  };
}
