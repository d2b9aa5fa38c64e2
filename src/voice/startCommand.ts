import type { RecentIntent, VoiceStartCommand } from "@/routes";

let commands = 0;

/** Its id makes the voice screen start anew, also when it is open already. */
export function createVoiceStartCommand(scene?: string, recentIntent?: RecentIntent): VoiceStartCommand {
  commands += 1;
  return { id: `${Date.now().toString(36)}-${commands.toString(36)}`, scene, recentIntent };
}
