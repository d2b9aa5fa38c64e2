jest.mock("@react-native-async-storage/async-storage", () =>
  require("@react-native-async-storage/async-storage/jest/async-storage-mock"),
);
jest.mock("expo-crypto", () => ({ randomUUID: () => require("node:crypto").randomUUID() }));
jest.mock("expo-network", () => ({
  addNetworkStateListener: () => ({ remove() {} }),
  getNetworkStateAsync: async () => ({ isConnected: true }),
}));
// On iPhones a modal waits for the one before, which would be that of another test.
jest.mock("@/platform/modal/Modal", () => jest.requireActual("@/platform/modal/Modal.web"));
// Sounds need a device; tests of players bring their own.
jest.mock("expo-audio", () => ({}));
jest.mock(
  "react-native-safe-area-context",
  () => require("react-native-safe-area-context/jest/mock").default,
);
// On a busy machine what a test waits for may take a while.
jest.mock("@testing-library/react-native", () => {
  const library = jest.requireActual("@testing-library/react-native");
  library.configure({ asyncUtilTimeout: 10_000 });
  return library;
});
