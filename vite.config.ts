import { join } from 'node:path';
import react from '@vitejs/plugin-react';
import { defineConfig, type Plugin } from 'vite';
import { boardTexts } from './scripts/boardTexts.ts';
import { englishTexts } from './scripts/englishTexts.ts';
import { firstScreen, packedFirstScreen } from './scripts/firstScreen.ts';
import { servedFiles } from './scripts/servedFiles.ts';

/** What `@blocknote/mantine` draws with. */
const EDITOR_COMPONENTS = [
  ...['ActionIcon', 'Avatar', 'Badge', 'Button', 'Card', 'Chip', 'CloseButton', 'Divider', 'Flex'],
  ...['Group', 'InlineInput', 'Input', 'Loader', 'LoadingOverlay', 'Menu', 'Overlay', 'Paper'],
  ...['Popover', 'ScrollArea', 'Skeleton', 'Stack', 'Tabs', 'Text', 'Title', 'Tooltip'],
  'UnstyledButton',
];

const buildId = String(Date.now());

export default defineConfig({
  plugins: [
    react(),
    englishTexts(import.meta.dirname),
    boardTexts(),
    versionFile(),
    packedFirstScreen(),
    servedFiles(import.meta.dirname, {
      files: {
        'dicts/es.aff': 'dictionary-es/index.aff',
        'dicts/es.dic': 'dictionary-es/index.dic',
        'dicts/en.aff': 'dictionary-en/index.aff',
        'dicts/en.dic': 'dictionary-en/index.dic',
        'wasm/rnnoise.wasm': '@jitsi/rnnoise-wasm/dist/rnnoise.wasm',
        'wasm/ort-wasm-simd-threaded.asyncify.wasm':
          'onnxruntime-web/dist/ort-wasm-simd-threaded.asyncify.wasm',
        'models/silero/silero_vad.onnx': '@ricky0123/vad-web/dist/silero_vad_v5.onnx',
      },
      folders: {
        'canvas/fonts': '@excalidraw/excalidraw/dist/prod/fonts',
        'pdf/cmaps': 'pdfjs-dist/cmaps',
        'pdf/fonts': 'pdfjs-dist/standard_fonts',
        'pdf/wasm': 'pdfjs-dist/wasm',
        'pdf/icc': 'pdfjs-dist/iccs',
      },
      scripts: {
        'workers/audio-processors.js': { entry: 'src/workers/audioProcessors.ts', kind: 'classic' },
        'workers/diarizationWorker.js': {
          entry: 'src/workers/diarizationWorker.ts',
          kind: 'module',
        },
      },
    }),
  ],
  resolve: {
    alias: [
      // Their other builds take a module for the function in it.
      ...['hunspell-asm', 'emscripten-wasm-loader'].map((name) => ({
        find: name,
        replacement: `${name}/dist/cjs/index.js`,
      })),
      // The editor's framework brings the styles of all components, four times as much as its own need.
      {
        find: new RegExp(`^@mantine/core/styles/(?!(?:${EDITOR_COMPONENTS.join('|')})\\.css$).*`),
        replacement: join(import.meta.dirname, 'src/editor/area/unused.css'),
      },
    ],
  },
  worker: { rolldownOptions: { checks: { pluginTimings: false } } },
  define: { __BUILD_ID__: JSON.stringify(buildId) },
  build: {
    // Whoever starts the application for the first time would take what follows for faults. Large pieces, such as the
    // editor, are loaded by who needs them.
    chunkSizeWarningLimit: 10_000,
    rolldownOptions: {
      output: { codeSplitting: firstScreen(import.meta.dirname) },
      // Pages that anybody may read load it late, though others have it at once.
      checks: { pluginTimings: false, ineffectiveDynamicImport: false },
      onLog(level, log, tell) {
        // What reads the pictures of telephones runs in Node, too, and asks for it there alone.
        const isOfNode = /has been externalized .*libheif-js/.test(log.message);
        if (!isOfNode) tell(level, log);
      },
    },
  },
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
