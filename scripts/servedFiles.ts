import { readdirSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { extname, join } from 'node:path';
import { build, type Plugin } from 'vite';

/** What the application asks for by an address of its own, beside what is in `public/`. */
interface ServedFiles {
  /** Files of packages, by their path in `node_modules`. */
  files: Record<string, string>;
  /** Folders of packages, with all that lies in them. */
  folders: Record<string, string>;
  /** What runs in a thread of its own, each as one script. A "classic" one imports nothing. */
  scripts: Record<string, { entry: string; kind: 'classic' | 'module' }>;
}

const TYPES: Record<string, string> = {
  '.js': 'text/javascript; charset=utf-8',
  '.mjs': 'text/javascript; charset=utf-8',
  '.wasm': 'application/wasm',
  '.onnx': 'application/octet-stream',
  '.bcmap': 'application/octet-stream',
  '.icc': 'application/octet-stream',
  '.pfb': 'application/octet-stream',
  '.ttf': 'font/ttf',
  '.woff2': 'font/woff2',
};
const TEXT = 'text/plain; charset=utf-8';

/** Nothing here is a page: an address without a file is refused under `npm run dev`, too. */
const NO_PAGES = /^\/(workers|wasm|models|dicts|canvas|pdf)\//;

export function servedFiles(root: string, { scripts, ...served }: ServedFiles): Plugin {
  const files = { ...served.files, ...filesOf(root, served.folders) };
  const read = (name: string): Promise<string | Uint8Array> | null => {
    const script = scripts[name];
    if (script) return bundle(root, join(root, script.entry), script.kind);
    const file = files[name];
    return file ? readFile(join(root, 'node_modules', file)) : null;
  };
  return {
    name: 'served-files',
    configureServer(server) {
      server.middlewares.use(async (request, response, next) => {
        const name = (request.url ?? '').replace(/^\/|\?.*$/g, '');
        try {
          const source = await read(name);
          if (!source) return next();
          response.setHeader('content-type', TYPES[extname(name)] ?? TEXT);
          response.end(source);
        } catch (error) {
          next(error);
        }
      });
      return () => {
        server.middlewares.use((request, response, next) => {
          if (!NO_PAGES.test(request.originalUrl ?? '')) return next();
          response.statusCode = 404;
          response.end();
        });
      };
    },
    async generateBundle() {
      for (const fileName of [...Object.keys(files), ...Object.keys(scripts)]) {
        const source = await read(fileName);
        if (source) this.emitFile({ type: 'asset', fileName, source });
      }
    },
  };
}

function filesOf(root: string, folders: ServedFiles['folders']): ServedFiles['files'] {
  const files = Object.entries(folders).flatMap(([address, path]) =>
    readdirSync(join(root, 'node_modules', path), { encoding: 'utf8', recursive: true })
      .filter((name) => TYPES[extname(name)])
      .map((name) => [`${address}/${name}`, `${path}/${name}`]),
  );
  return Object.fromEntries(files);
}

async function bundle(root: string, entry: string, kind: 'classic' | 'module'): Promise<string> {
  const built = await build({
    root,
    configFile: false,
    publicDir: false,
    logLevel: 'warn',
    build: {
      write: false,
      modulePreload: false,
      rolldownOptions: {
        checks: { pluginTimings: false },
        input: entry,
        output: { format: kind === 'classic' ? 'iife' : 'es', codeSplitting: false },
      },
    },
  });
  const [result] = Array.isArray(built) ? built : [built];
  const chunk = result && 'output' in result ? result.output[0] : undefined;
  if (!chunk) throw new Error(`${entry} gave no script`);
  return chunk.code;
}
