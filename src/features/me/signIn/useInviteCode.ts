import { useEffect, useState } from "react";
import { fetchInvitePreview, type InvitePreview } from "./signInApi";

const CODE_LENGTH = 8;
const PREVIEW_DELAY_MS = 350;

/** "confirmed" shows who invites in place of the field. */
export type InviteEntryMode = "collapsed" | "input" | "confirmed";

export type InviteCode = ReturnType<typeof useInviteCode>;

export function useInviteCode() {
  const [text, setText] = useState("");
  const [isOpen, setIsOpen] = useState(false);
  /** null: nobody invites with this code; undefined: not known */
  const [preview, setPreview] = useState<InvitePreview | null>();
  const mode: InviteEntryMode = preview ? "confirmed" : isOpen ? "input" : "collapsed";

  useEffect(() => {
    if (text.length !== CODE_LENGTH) return;
    let isCurrent = true;
    const timer = setTimeout(async () => {
      const found = await fetchInvitePreview(text).catch(() => undefined);
      if (isCurrent) setPreview(found);
    }, PREVIEW_DELAY_MS);
    return () => {
      isCurrent = false;
      clearTimeout(timer);
    };
  }, [text]);

  function changeText(typed: string) {
    // Cleaned before it is cut: a pasted code may have blanks about it.
    const next = typed.replace(/\s/g, "").slice(0, CODE_LENGTH);
    setText(next);
    if (next.length < CODE_LENGTH) setPreview(undefined);
  }

  function dismissInviteCode() {
    changeText("");
    setIsOpen(false);
  }

  return {
    text,
    mode,
    preview,
    changeText,
    open: () => setIsOpen(true),
    dismissInviteCode,
    /** An empty field does not stay open when the view changes. */
    collapseIfBlank() {
      if (!text) dismissInviteCode();
    },
  };
}
