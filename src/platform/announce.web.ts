/** Long enough for every screen reader to notice it. */
const STAYS_MS = 5000;

/** Screen readers hear only regions that were there before. These last as long as the page, and nobody sees them. */
function addRegion(urgency: "polite" | "assertive"): HTMLElement {
  const region = document.createElement("div");
  region.ariaLive = urgency;
  region.style.cssText = "position: fixed; width: 1px; height: 1px; overflow: hidden; opacity: 0";
  document.body.append(region);
  return region;
}

const regions = { polite: addRegion("polite"), assertive: addRegion("assertive") };

/** Has the screen reader say something, after what it is saying unless that cannot wait. */
export function announce(text: string, atOnce: boolean): void {
  const line = document.createElement("p");
  line.textContent = text;
  regions[atOnce ? "assertive" : "polite"].append(line);
  setTimeout(() => line.remove(), STAYS_MS);
}
