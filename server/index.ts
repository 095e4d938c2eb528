/*
 * Starts the local server from the command line and prints its address as one line of JSON, which
 * scripts/start.mjs reads from stdout. Bad options and failed starts end in the catch below, with
 * exit code 1.
 */
import path from 'node:path';
import { parseArgs } from 'node:util';
import { LocalServer } from './server';

const USAGE = 'npm run server -- --port 0 --web <folder> [--test] [--host <address>]';

async function main(): Promise<void> {
  const { values } = parseArgs({
    options: {
      port: { type: 'string', default: '5401' },
      web: { type: 'string' },
      host: { type: 'string' },
      test: { type: 'boolean', default: false },
    },
  });
  const port = Number(values.port);
  // Zero passes, while "abc" becomes NaN and is refused, as is 70000.
  if (!Number.isInteger(port) || port < 0 || port > 65535) throw new Error(`"${values.port}" is no port. ${USAGE}`);
  if (values.host && values.test) throw new Error('The test controls are never offered to the network.');
  // The number replaces the port's text from the spread, so the order matters.
  const server = await LocalServer.start({ ...values, port, web: values.web && path.resolve(values.web) });
  console.log(JSON.stringify({ url: server.address }));
}

main().catch((error: unknown) => {
  console.error(error instanceof Error ? error.message : error);
  process.exit(1);
});
