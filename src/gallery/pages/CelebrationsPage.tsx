import { useState } from "react";
import type { CelebrationBurst } from "@/features/celebrations/createCelebrationService";
import { CelebrationHost } from "@/features/celebrations/hosts/CelebrationHost";
import type { CelebrationLevel } from "@/features/celebrations/rules";
import { emitCelebration } from "@/features/celebrations/service";
import { getCelebrationSettings } from "@/features/celebrations/settings";
import { ExamplePage, Examples } from "@/gallery/Examples";
import { AppButton } from "@/ui/controls/AppButton";
import { Chip } from "@/ui/controls/Chip";

const BURSTS: Record<string, CelebrationBurst> = {
  "A puff": { tier: "T1" },
  "A wave": { tier: "T2" },
  "A great wave": { tier: "T3" },
  "A splash at the top": { tier: "T2", region: "top" },
  "A great splash at the top": { tier: "T3", region: "top" },
  "Catch the golden one": { tier: "T2", goldOrvo: {} },
  "A puff of confetti": { tier: "T1", style: "A" },
  Confetti: { tier: "T2", style: "A" },
  "Much confetti": { tier: "T3", style: "A" },
};

/** All of it plays as it does in the app, at every level. */
export function CelebrationsPage() {
  const [level, setLevel] = useState<CelebrationLevel>("M");
  return (
    <>
      <ExamplePage>
        <Examples title="How much of it" row>
          {(["S", "M", "L"] as const).map((one) => (
            <Chip key={one} label={one} active={one === level} onPress={() => setLevel(one)} />
          ))}
        </Examples>
        <Examples title="Bursts">
          {Object.entries(BURSTS).map(([title, burst]) => (
            <AppButton
              key={title}
              title={title}
              variant="secondary"
              onPress={() => emitCelebration(burst, { ...getCelebrationSettings(), mode: "fx", level })}
            />
          ))}
        </Examples>
      </ExamplePage>
      <CelebrationHost />
    </>
  );
}
