import { useEffect, useState } from "react";
import { fetchInvitePreview, type InvitePreview } from "./signInApi";

const CODE_LENGTH = 8;
const PREVIEW_DELAY_MS = 350;

/** "confirmed" shows who invites in place of the field. */
export type InviteEntryMode = "collapsed" | "input" | "confirmed";

export type InviteCode = ReturnType<typeof useInviteCode>;

/** Without the blanks of a pasted code, and the marks that Chinese keyboards put between letters for a while. */
const codeIn = (typed: string) => typed.replace(/[\s'’]/g, "");

export function useInviteCode() {
  const [typed, setTyped] = useState("");
  const [isOpen, setIsOpen] = useState(false);
  /** null: nobody invites with this code; undefined: not known */
  const [preview, setPreview] = useState<InvitePreview | null>();
  const text = codeIn(typed);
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

  function changeText(next: string) {
    const code = codeIn(next);
    // Left alone as long as it fits: a keyboard that still puts a word together would write changed letters twice.
    setTyped(code.length > CODE_LENGTH ? code.slice(0, CODE_LENGTH) : next);
    if (code.length < CODE_LENGTH) setPreview(undefined);
  }

  function dismissInviteCode() {
    changeText("");
    setIsOpen(false);
  }

  return {
    typed,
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
