// Shows the app in the browser: installs what is missing, builds, starts the local server.
import net from 'node:net';
import { build } from './lib/build.mjs';
import { installPackages } from './lib/install.mjs';
import { start, tool } from './lib/run.mjs';

/** Told before the build, which takes a while. */
async function checkPort(port) {
  // Binds the port for a moment and resolves only once the probe has closed, so the server can
  // bind it afterwards.
  const probe = net.createServer();
  await new Promise((resolve, reject) => {
    // With 5401 taken, the message suggests PORT=5402; any other error keeps its own text.
    probe.once('error', ({ code, message }) =>
      reject(new Error(code === 'EADDRINUSE' ? `Port ${port} is taken. Try PORT=${port + 1} npm start` : message)),
    );
    probe.listen(port, '127.0.0.1', () => probe.close(resolve));
  });
}

const port = Number(process.env.PORT ?? 5401);

try {
  await checkPort(port);
  await installPackages();
  console.log('Building the app, which can take a minute …');
  const web = await build('web');
  const args = [tool('tsx', 'dist/cli.mjs'), 'server/index.ts', '--port', String(port), '--web', web];
  // Only stdout is piped, because the address is read from it; errors of the server go straight to
  // the terminal.
  const server = start(process.execPath, args, { stdio: ['ignore', 'pipe', 'inherit'] });
  server.stdout.on('data', (data) => {
    for (const line of data.toString().split('\n')) {
      // The server reports its address as one JSON line, and other output is dropped here.
      if (!line.startsWith('{"url"')) continue;
      console.log(`
Brevlo runs at ${JSON.parse(line).url}
It speaks Mongolian until you sign in: "Нэвтрэх" is "Sign in".
Sign in as anna@post.example, password harbour-lamp-7. Ctrl-C ends it.`);
    }
  });
  // The code is null when a signal ended the server, which then counts as 1.
  server.once('exit', (code) => process.exit(code ?? 1));
} catch (error) {
  console.error(error.message);
  process.exit(1);
}
