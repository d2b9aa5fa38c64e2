import type { LegalDocKind } from "@/routes";
import type { Region } from "@/services/region";

export interface LegalDocMeta {
  title: string;
  tabLabel: string;
  /** "2026-08-07" */
  released: string;
  effective: string;
}

export interface LegalDocLabels {
  released: string;
  effective: string;
  back: string;
}

export const DOC_ORDER: readonly LegalDocKind[] = ["user-policy", "privacy-policy"];

const dates = { released: "2026-08-07", effective: "2026-08-07" };

/** What is known of the documents without their long texts. */
export const DOC_META: Record<Region, Record<LegalDocKind, LegalDocMeta>> = {
  cn: {
    "user-policy": { title: "Selvano 用户协议", tabLabel: "用户协议", ...dates },
    "privacy-policy": { title: "Selvano 隐私政策", tabLabel: "隐私政策", ...dates },
  },
  global: {
    "user-policy": { title: "Selvano Terms of Service", tabLabel: "Terms of Service", ...dates },
    "privacy-policy": { title: "Selvano Privacy Policy", tabLabel: "Privacy Policy", ...dates },
  },
};

export const DOC_UI: Record<Region, LegalDocLabels> = {
  cn: { released: "发布日期", effective: "生效日期", back: "返回 Selvano" },
  global: { released: "Release Date", effective: "Effective Date", back: "Back to Selvano" },
};
