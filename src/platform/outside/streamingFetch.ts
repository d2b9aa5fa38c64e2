/** Gives answers while they arrive, which the `fetch` of phones does not. */
export { fetch as streamingFetch } from "expo/fetch";
