import { buildSettings } from "@/platform/environment";
import type { LegalDocKind } from "@/routes";
import type { Region } from "@/services/region";
import { cnPrivacyPolicy } from "./legalCnPrivacyPolicy";
import { cnUserPolicy } from "./legalCnUserPolicy";
import { DOC_META, DOC_UI } from "./legalDocMeta";
import { globalPrivacyPolicy } from "./legalGlobalPrivacyPolicy";
import { globalTerms } from "./legalGlobalTerms";

export interface LegalDoc {
  title: string;
  effective: string;
  effectiveLabel: string;
  /** Markdown */
  body: string;
}

const TEXTS: Record<Region, Record<LegalDocKind, string>> = {
  cn: { "user-policy": cnUserPolicy, "privacy-policy": cnPrivacyPolicy },
  global: { "user-policy": globalTerms, "privacy-policy": globalPrivacyPolicy },
};

const OPERATORS: Record<Region, { company: string; email: string }> = {
  cn: {
    company: buildSettings.companyName || "Selvano 运营方",
    email: buildSettings.supportEmailCn ?? "",
  },
  global: {
    company: buildSettings.companyName || "the operator of Selvano",
    email: buildSettings.supportEmailGlobal ?? "",
  },
};

export function getLegalDoc(region: Region, kind: LegalDocKind): LegalDoc {
  const { title, effective } = DOC_META[region][kind];
  const { company, email } = OPERATORS[region];
  return {
    title,
    effective,
    effectiveLabel: DOC_UI[region].effective,
    body: TEXTS[region][kind].replaceAll("{company}", company).replaceAll("{email}", `<${email}>`),
  };
}
