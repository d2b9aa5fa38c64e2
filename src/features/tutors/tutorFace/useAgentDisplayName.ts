import { useCustomPersonas, useVoicePersonas } from "@/features/tutors/queries";

/** What the tutor is called; empty for a learner's own tutor whose name is not known. */
export function useAgentDisplayName(personaKey: string): string {
  const { data: own } = useCustomPersonas();
  const { data: personas } = useVoicePersonas();
  const key = personaKey.trim();
  if (!key) return "";
  const name =
    own?.find(({ id, displayName }) => id === key && displayName)?.displayName ??
    personas?.find((persona) => persona.key === key && persona.displayName)?.displayName;
  if (name) return name;
  return key.startsWith("custom_") ? "" : key.charAt(0).toUpperCase() + key.slice(1);
}
