import type { CustomPersona, CustomPersonaChange, NewCustomPersona } from "@/features/tutors/personasApi";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { EmptyState } from "@/ui/EmptyState";

export interface CustomTutorCreatorProps {
  mode: "create" | "edit";
  editingPersona: CustomPersona | null;
  /** the language that the learner learns */
  defaultLanguage: string;
  onSubmit(data: NewCustomPersona, idempotencyKey: string): Promise<CustomPersona>;
  onUpdate(id: string, data: CustomPersonaChange, idempotencyKey: string): Promise<CustomPersona>;
  /** The learner takes this tutor. */
  onConfirm(tutor: CustomPersona): void;
  /** The learner does not want the tutor that was just made. */
  onDeletePending(id: string): void;
  onBack(): void;
}

/** Where learners describe a tutor of their own. */
export function CustomTutorCreator(_props: CustomTutorCreatorProps) {
  const { t } = useMobileCoreI18n();
  return <EmptyState title={t("landing_tutor_demo_soon")} />;
}
