/** Shows a short text above whatever is open, where the app itself has no way to do so. */
export const showSystemToast: ((text: string) => void) | undefined = undefined;
