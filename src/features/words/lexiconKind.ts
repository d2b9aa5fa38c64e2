import { MY_WORDBOOK_CODE } from "@/features/progress/tasks";

export { MY_WORDBOOK_CODE };

type LexiconKind = "my_wordbook" | "user_custom" | "platform" | "unknown";
/** Empty: nobody known. */
export type LexiconOwnerType = "system" | "user" | "";

export const MY_WORDBOOK_COLOR = "#12B373";

interface Lexicon {
  code?: string | null;
  ownerType?: unknown;
  isSystem?: boolean;
}

export interface MobileLexiconFlags {
  kind: LexiconKind;
  isMyWordbook: boolean;
  isUserCustomLexicon: boolean;
  isPlatformLexicon: boolean;
  /** The words come from the lexicon's own list, not from the learner's. */
  usesLexiconWordList: boolean;
  isOwnerKnown: boolean;
  ownerType: LexiconOwnerType;
}

export function normalizeLexiconOwnerType(value: unknown): LexiconOwnerType {
  const type = String(value ?? "")
    .trim()
    .toLowerCase();
  return type === "system" || type === "user" ? type : "";
}

/** The code counts before the owner. */
export function resolveMobileLexiconKind({ code, ownerType, isSystem }: Lexicon): LexiconKind {
  if (code?.trim() === MY_WORDBOOK_CODE) return "my_wordbook";
  const owner = normalizeLexiconOwnerType(ownerType);
  if (owner === "user") return "user_custom";
  return owner === "system" || isSystem === true ? "platform" : "unknown";
}

export function buildMobileLexiconFlags(lexicon: Lexicon): MobileLexiconFlags {
  const kind = resolveMobileLexiconKind(lexicon);
  return {
    kind,
    isMyWordbook: kind === "my_wordbook",
    isUserCustomLexicon: kind === "user_custom",
    isPlatformLexicon: kind === "platform",
    usesLexiconWordList: kind !== "my_wordbook",
    isOwnerKnown: kind !== "unknown",
    ownerType: normalizeLexiconOwnerType(lexicon.ownerType),
  };
}
