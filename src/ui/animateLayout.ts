import { LayoutAnimation } from "react-native";

/** On phones, whatever the next change moves glides there, and what it adds or takes away fades. */
export function animateLayout(): void {
  const fade = { type: "easeInEaseOut", property: "opacity" } as const;
  LayoutAnimation.configureNext({
    duration: LAYOUT_MOTION_MS,
    create: fade,
    update: { type: "easeInEaseOut" },
    delete: fade,
  });
}

export const LAYOUT_MOTION_MS = 220;
