import chinese from "@/i18n/locales/zh-CN.json";
import { DOC_ORDER } from "./legalDocMeta";
import { getLegalDoc } from "./legalDocs";

jest.mock("@/platform/environment", () => ({
  buildSettings: {
    companyName: "Example Ltd",
    supportEmailCn: "cn@help.example",
    supportEmailGlobal: "global@help.example",
  },
}));

const documents = (["cn", "global"] as const).flatMap((region) =>
  DOC_ORDER.map((kind) => ({ region, kind, ...getLegalDoc(region, kind) })),
);

test.each(documents)("$title is whole", ({ region, kind, body }) => {
  const headings = body.match(/^## .*/gm) ?? [];
  const chapters = region === "cn" ? headings.filter((line) => line.startsWith("## 第")) : headings;
  expect(chapters).toHaveLength(region === "cn" && kind === "privacy-policy" ? 11 : 12);
  expect(body).not.toMatch(/^# |[{}]/m);
  expect(body.trim()).toMatch(/^\*\*[^*]+\*\*\n/);
  expect(body).toContain("Example Ltd");
  expect(body).toContain(`<${region}@help.example>`);
  expect(body).toMatch(/^\*\*.*2026.*2026.*\*\*$/m);
});

test("the region alone chooses the language", () => {
  expect(getLegalDoc("cn", "user-policy")).toMatchObject({
    title: "Selvano 用户协议",
    effectiveLabel: "生效日期",
    effective: "2026-08-07",
  });
  expect(getLegalDoc("global", "privacy-policy").effectiveLabel).toBe("Effective Date");
});

test("the Chinese documents name the app's controls as the app does", () => {
  const texts: string[] = Object.values(chinese);
  const quoted = documents.flatMap(({ region, body }) =>
    region === "cn" ? [...body.matchAll(/“([^”]+)”/g)].map(([, name = ""]) => name) : [],
  );
  expect(quoted.filter((name) => name !== "我们" && !texts.includes(name))).toEqual([]);
});
