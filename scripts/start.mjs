// Shows the app in the browser: installs what is missing, builds, starts the local server.
import { build } from './lib/build.mjs';
import { installPackages } from './lib/install.mjs';
import { start, tool } from './lib/run.mjs';

try {
  await installPackages();
  console.log('Building the app …');
  const web = await build('web');
  const port = process.env.PORT ?? '5401';
  const args = [tool('tsx', 'dist/cli.mjs'), 'server/index.ts', '--port', port, '--web', web];
  const server = start(process.execPath, args, { stdio: ['ignore', 'pipe', 'inherit'] });
  server.stdout.on('data', (data) => {
    for (const line of data.toString().split('\n')) {
      if (!line.startsWith('{"url"')) continue;
      console.log(
        `\nBrevlo runs at ${JSON.parse(line).url}\nSign in as anna, password harbour-lamp-7. Ctrl-C ends it.`,
      );
    }
  });
  server.once('exit', (code) => process.exit(code ?? 1));
} catch (error) {
  console.error(error.message);
  process.exit(1);
}
