import { shareFile } from "@/platform/outside/share";
import { type FilePath, files } from "@/platform/storage/files";
import { createExportTextFile, exportPath, removeExportedCopies } from "./exportedCopies";
import { writeDiagnosticsExport } from "./logExport";
import { diagnosticsFileName } from "./upload";

const VOICE_DEBUG_LOG: FilePath = "documents/logs/voice-debug.log";

export async function exportAndShareText(title: string, text: string): Promise<void> {
  await removeExportedCopies();
  const file = await createExportTextFile(title, text);
  await shareFile(file, { title, subject: title });
}

/** Shares the whole log without ever holding it in memory. Resolves to its size in bytes. */
export async function exportAndShareDiagnostics(): Promise<number> {
  await removeExportedCopies();
  const title = diagnosticsFileName();
  const bytes = await writeDiagnosticsExport(exportPath(title));
  await shareFile(exportPath(title), { title, subject: title });
  return bytes;
}

export interface VoiceDebugLogInfo {
  exists: boolean;
  sizeKb: number;
}

export async function getVoiceDebugLogInfo(): Promise<VoiceDebugLogInfo> {
  const file = await files.info(VOICE_DEBUG_LOG);
  return { exists: file !== null, sizeKb: Math.round((file?.size ?? 0) / 1024) };
}

/** False when there is no such log. */
export async function shareVoiceDebugLog(): Promise<boolean> {
  if (!(await files.info(VOICE_DEBUG_LOG))) return false;
  await shareFile(VOICE_DEBUG_LOG, { title: "voice-debug.log" });
  return true;
}
