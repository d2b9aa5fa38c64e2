// One late import for the client and what it alone needs: several would put what they share into the app's first load.
export { serializeEnvelope } from "@sentry/core";
export * from "@sentry/react-native";
export { beforeBreadcrumbMobile, beforeSendMobile } from "./crashEvents";
