// One late import for the client and its core: two would put what they share into the app's first load.
export { serializeEnvelope } from "@sentry/core";
export * from "@sentry/react-native";
