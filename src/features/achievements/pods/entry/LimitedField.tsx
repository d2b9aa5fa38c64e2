/*
 * Wraps the text field so that input over the limit is cut before it reaches the caller's state.
 */
import { TextField, type TextFieldProps } from "@/ui/controls/TextField";

interface LimitedFieldProps extends Omit<TextFieldProps, "onChangeText" | "onChange"> {
  /** Characters, however the device counts them. */
  limit: number;
  onChange: (text: string) => void;
}

/**
 * Spreading splits by code point, so the cut cannot fall inside a surrogate pair, and an emoji of
 * two UTF-16 units counts as one.
 */
export const LimitedField = ({ limit, onChange, ...field }: LimitedFieldProps) => (
  <TextField {...field} onChangeText={(text) => onChange([...text].slice(0, limit).join(""))} />
);
