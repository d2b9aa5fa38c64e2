/*
 * Checks how the embedded page is filled in and which stored state it gets during a call. The
 * first test compares the finished script text, the second follows one key through reading and
 * remembering.
 */
import { AVATAR_EMBED_PERSONA_SLOT } from "@/avatarPage/slots";
import { createAvatarAssetCall } from "./avatarAssetCall";
import { avatarEmbedHtml } from "./avatarEmbedHtml";

test("nothing that fills a slot can end the script or is taken for a pattern", () => {
  const stateSlot = "/*STATE*/null";
  const page = `<script>${AVATAR_EMBED_PERSONA_SLOT};${stateSlot};/*CHANNEL*/"test"</script>`;
  // Holds three hazards at once: a closing script tag, `$&`, which a plain string replacement
  // would expand to the match, and a raw line separator.
  const stateJson = '{"a":"</script>$&\u2028"}';
  const others = { stateSlot, stateJson, channelSlot: '/*CHANNEL*/"test"', channel: "production" as const };
  const html = avatarEmbedHtml(page, AVATAR_EMBED_PERSONA_SLOT, " Jasmine ", others);
  expect(html).toBe('<script>"jasmine";"{\\"a\\":\\"\\u003c/script>$&\\u2028\\"}";"production"</script>');
});

test("within a call a page begins with the state in use, and is else read once", async () => {
  const call = createAvatarAssetCall();
  const load = jest.fn(async () => "stored");
  expect([await call.read("key", load), await call.read("key", load)]).toEqual(["stored", "stored"]);
  expect(load).toHaveBeenCalledTimes(1);
  // A state whose `active` is false does not take the place of the stored one.
  call.remember("key", '{"active":false}');
  expect(await call.read("key", load)).toBe("stored");
  call.remember("key", '{"active":"a"}');
  expect(await call.read("key", load)).toBe('{"active":"a","callPinned":true}');
  // A load that fails gives null instead of an error.
  expect(await createAvatarAssetCall().read("key", () => Promise.reject(new Error()))).toBeNull();
});
