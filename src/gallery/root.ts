export { Gallery as Root } from "./Gallery";
