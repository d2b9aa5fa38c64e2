const { createHash } = require("node:crypto");
const { existsSync, readFileSync, writeFileSync } = require("node:fs");
const { join } = require("node:path");

const FOLDER = join(__dirname, "../src/avatarPage");

/** Writes the page of the living tutors into one text, which the app carries along. */
exports.buildAvatarPage = () => {
  const page = readFileSync(join(FOLDER, "../assets/voice-avatar/puppet.html"), "utf8");
  const digest = createHash("sha256").update(page).digest("hex").slice(0, 16);
  const file = join(FOLDER, "built.js");
  const module = `export const AVATAR_EMBED_HTML_TEMPLATE = ${JSON.stringify(page)};
export const AVATAR_EMBED_HTML_DIGEST = "${digest}";
`;
  // Several builds may go on at once: only news are written.
  if (!existsSync(file) || readFileSync(file, "utf8") !== module) writeFileSync(file, module);
};
