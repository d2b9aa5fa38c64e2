export { BareApp as Root } from "./BareApp";
