import { createReadStream, readFileSync } from 'node:fs';
import react from '@vitejs/plugin-react';
import { defineConfig, type Plugin } from 'vite';
import { englishTexts } from './scripts/englishTexts.ts';

const buildId = String(Date.now());

export default defineConfig({
  plugins: [react(), englishTexts(import.meta.dirname), versionFile(), dictionaries()],
  resolve: {
    // Their other builds take a module for the function in it.
    alias: ['hunspell-asm', 'emscripten-wasm-loader'].map((name) => ({
      find: name,
      replacement: `${name}/dist/cjs/index.js`,
    })),
  },
  define: { __BUILD_ID__: JSON.stringify(buildId) },
});

/** The spell checker's word lists, under "/dicts/". */
function dictionaries(): Plugin {
  const files = ['es', 'en'].flatMap((language) =>
    ['aff', 'dic'].map((end) => ({
      fileName: `dicts/${language}.${end}`,
      file: `${import.meta.dirname}/node_modules/dictionary-${language}/index.${end}`,
    })),
  );
  return {
    name: 'dictionaries',
    configureServer(server) {
      for (const { fileName, file } of files) {
        server.middlewares.use(`/${fileName}`, (_request, response) => {
          response.setHeader('content-type', 'text/plain; charset=utf-8');
          createReadStream(file).pipe(response);
        });
      }
    },
    generateBundle() {
      for (const { fileName, file } of files) {
        this.emitFile({ type: 'asset', fileName, source: readFileSync(file) });
      }
    },
  };
}

/** "/version.json" holds the id that is compiled into the same build. */
function versionFile(): Plugin {
  const source = JSON.stringify({ build: buildId });
  return {
    name: 'version-file',
    configureServer(server) {
      server.middlewares.use('/version.json', (_request, response) => {
        response.setHeader('content-type', 'application/json');
        response.end(source);
      });
    },
    generateBundle() {
      this.emitFile({ type: 'asset', fileName: 'version.json', source });
    },
  };
}
