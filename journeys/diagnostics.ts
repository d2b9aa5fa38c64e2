import { readFileSync } from "node:fs";
import type { Stage } from "./support/stage";

export async function sendsTheLogToSupport(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  await mei.open("Support");
  await mei.tap("Open Diagnostics");
  await mei.tap("Upload Logs");
  await mei.sees("Logs uploaded");
  await mei.tap("OK");
  await mei.sees("Report ID");

  const link = await mei.page.getByText(/\/reports\//).textContent();
  const report = await (await fetch(link ?? "")).text();
  const [manifest, first] = report.split("\n").map((line) => JSON.parse(line || "{}"));
  if (manifest.type !== "selvano-diagnostics-manifest" || first.event !== "diagnostics_initialized") {
    throw new Error(`The report begins with ${report.slice(0, 300)}`);
  }
  if (/mei@|Bearer (?!<)/.test(report)) throw new Error("The report holds something private.");

  const download = mei.page.waitForEvent("download");
  await mei.tap("Export Logs");
  const file = await (await download).path();
  if (!readFileSync(file, "utf8").includes("diagnostics_upload_succeeded")) {
    throw new Error("The exported file is not the whole log.");
  }

  await mei.tap("Clear");
  await mei.sees("Clear all locally stored diagnostic logs?");
  await mei.tap("Clear");
  await mei.sees("diagnostics_cleared");
  await mei.seesNo("diagnostics_initialized");
}
