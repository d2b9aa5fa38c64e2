import type { ReactNode } from "react";

/** One choice of a select list; its value is unique in the list. */
export interface SelectOption {
  value: string;
  label: string;
  description?: string;
  disabled?: boolean;
  /** Shown by the inline dropdown only. */
  icon?: ReactNode;
}

/** Reports the choice and closes the list. A disabled option does neither. */
export function selectEnabledOption(
  option: SelectOption,
  onSelect: (value: string) => void,
  close: () => void,
): boolean {
  if (option.disabled) return false;
  onSelect(option.value);
  close();
  return true;
}
