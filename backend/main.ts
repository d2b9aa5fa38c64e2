import { servePages } from "./pages";
import { DEMO_EMAIL } from "./seed";
import { buildServer } from "./server";
import { SIGN_IN_CODE } from "./signIn/signIn";
import { World } from "./world";

async function start() {
  const port = Number(process.env.PORT ?? 4300);
  const { APP_FOLDER, DEV_SERVER_PORT, HOST = "localhost" } = process.env;
  const world = new World(`.data/world-${port}.json`);
  const app = buildServer(world);
  if (DEV_SERVER_PORT) await servePages(app, { port: Number(DEV_SERVER_PORT) });
  else if (APP_FOLDER) await servePages(app, { folder: APP_FOLDER });

  try {
    await app.listen({ port, host: HOST });
  } catch (error) {
    const inUse = (error as NodeJS.ErrnoException).code === "EADDRINUSE";
    console.error(
      inUse
        ? `Port ${port} is in use. Stop what runs there, or choose another: PORT=${port + 1} npm start`
        : `The server cannot start: ${(error as Error).message}`,
    );
    process.exit(1);
  }

  for (const signal of ["SIGINT", "SIGTERM", "SIGHUP"]) {
    process.on(signal, () => {
      world.save();
      process.exit();
    });
  }
  console.log(`
  Selvano is at http://localhost:${port}
  Sign in with ${DEMO_EMAIL} and the code ${SIGN_IN_CODE}.
  “Sign in with Google” enters the same account without typing. Its owner, Mei, reads Chinese.
`);
}

start();
