import { spawn } from "node:child_process";
import { buildPages, installPackages, ROOT } from "./setup.mjs";

const port = Number(process.env.PORT ?? 4300);
const children = [];

function start(command, args, env) {
  const child = spawn(command, args, { cwd: ROOT, stdio: "inherit", env: { ...process.env, ...env } });
  children.push(child);
  child.on("exit", (code) => {
    for (const other of children) other.kill();
    process.exitCode ??= code ?? 0;
  });
}

await installPackages();
process.on("SIGINT", () => {});
process.on("SIGTERM", () => {
  for (const child of children) child.kill();
});

if (process.argv.includes("--dev")) {
  const devServerPort = port + 1000;
  start("npx", ["expo", "start", "--port", String(devServerPort)], {
    EXPO_OFFLINE: "1",
    EXPO_NO_TELEMETRY: "1",
    CI: "",
  });
  start("npx", ["tsx", "watch", "backend/main.ts"], {
    PORT: String(port),
    DEV_SERVER_PORT: String(devServerPort),
  });
} else {
  start("npx", ["tsx", "backend/main.ts"], { PORT: String(port), APP_FOLDER: await buildPages() });
}
