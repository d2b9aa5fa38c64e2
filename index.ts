import { registerRootComponent } from "expo";

// A build takes in only the root it was made for.
registerRootComponent(
  process.env.EXPO_PUBLIC_ROOT === "gallery"
    ? require("@/gallery/Gallery").Gallery
    : require("@/app/App").App,
);
