import type { Stage } from "./support/stage";

export async function talksWithATutor(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  await mei.open("VoiceRealtime", { personaKey: "kai", startImmersive: true });
  await mei.sees(/Your day\. One word\./);
  await mei.sees("00:08");
  await mei.says("It was good, but I'm tired.");
  await mei.sees(/Then we keep this short/);
}
