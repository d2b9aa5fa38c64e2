import type { AvatarPlace } from "@/avatarPage/slots";
import type { AvatarChannel } from "@/voice/avatarPage";

interface OtherSlots {
  stateSlot: string;
  channelSlot: string;
  stateJson: string | null;
  channel: AvatarChannel;
  placeSlot?: string;
  place?: AvatarPlace;
}

/** As text of a script within a page: nothing in it ends the script or a line. */
const scriptJson = (value: unknown) =>
  JSON.stringify(value)
    .replaceAll("<", "\\u003c")
    .replaceAll("\u2028", "\\u2028")
    .replaceAll("\u2029", "\\u2029");

const fill = (html: string, slot: string, value: unknown) => html.replace(slot, () => scriptJson(value));

/** The page of this tutor. */
export function avatarEmbedHtml(
  template: string,
  personaSlot: string,
  personaKey: string,
  others?: OtherSlots,
): string {
  let html = fill(template, personaSlot, personaKey.trim().toLowerCase());
  if (!others) return html;
  html = fill(html, others.stateSlot, others.stateJson);
  html = fill(html, others.channelSlot, others.channel);
  return others.placeSlot && others.place ? fill(html, others.placeSlot, others.place) : html;
}
