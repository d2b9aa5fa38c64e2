import { registerRootComponent } from "expo";

// A build takes in only the root it was made for.
registerRootComponent(
  process.env.EXPO_PUBLIC_ROOT === "gallery"
    ? require("@/gallery/Gallery").Gallery
    : process.env.EXPO_PUBLIC_ROOT === "bare"
      ? require("./journeys/support/BareApp").BareApp
      : require("@/app/App").App,
);
