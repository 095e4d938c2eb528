import path from 'node:path';
import { build } from 'esbuild';
import { root } from './run.mjs';

/** A module with all that it imports, as one script for a page. What the module exports gets the given name there. */
export async function bundle(file, globalName) {
  const { outputFiles } = await build({
    entryPoints: [path.join(root, file)],
    bundle: true,
    write: false,
    globalName,
    alias: { 'react-native': 'react-native-web' },
    resolveExtensions: ['.web.tsx', '.web.ts', '.web.js', '.tsx', '.ts', '.js', '.json'],
    loader: { '.js': 'jsx' },
    jsx: 'automatic',
    define: {
      __DEV__: 'false',
      'process.env.NODE_ENV': '"production"',
      'process.env.EXPO_OS': '"web"',
      'process.env.EXPO_PUBLIC_BREVLO_CONFIG': '""',
    },
  });
  return outputFiles[0]?.text ?? '';
}
