import { ToastAndroid } from "react-native";

/** Shows a short text above whatever is open, where the app itself has no way to do so. */
export const showSystemToast: ((text: string) => void) | undefined = (text) =>
  ToastAndroid.show(text, ToastAndroid.SHORT);
