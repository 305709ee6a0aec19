import react from '@vitejs/plugin-react';
import { defineConfig, type Plugin } from 'vite';
import { englishTexts } from './scripts/englishTexts.ts';

const buildId = String(Date.now());

export default defineConfig({
  plugins: [react(), englishTexts(import.meta.dirname), versionFile()],
  define: { __BUILD_ID__: JSON.stringify(buildId) },
});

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
