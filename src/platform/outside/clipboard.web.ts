/** Rejects when the browser does not allow it. */
export async function copyText(text: string): Promise<void> {
  if (navigator.clipboard) return navigator.clipboard.writeText(text);
  // Plain addresses have no clipboard object, but still the old command.
  const field = document.createElement("textarea");
  field.value = text;
  field.style.position = "fixed";
  field.style.opacity = "0";
  document.body.append(field);
  field.select();
  const copied = document.execCommand("copy");
  field.remove();
  if (!copied) throw new Error("The browser did not copy the text");
}

/** Rejects when the browser or the user does not allow it. */
export async function readText(): Promise<string> {
  if (!navigator.clipboard) throw new Error("The browser does not let pages read the clipboard here");
  return navigator.clipboard.readText();
}
