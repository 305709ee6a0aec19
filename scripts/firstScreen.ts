import { readFile, writeFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants } from 'node:zlib';
import type { Plugin, Rolldown } from 'vite';

type Modules = Pick<Rolldown.PluginContext, 'getModuleInfo'>;

const START = 'src/shell/main.tsx';
const WORKSPACE = ['src/workspace/Workspace.tsx', 'src/editor/schema/WorkspaceReferences.tsx'];
const DAILY = ['src/daily/index.ts'];
const EDITOR = ['src/editor/RichTextEditor.tsx'];
const FIRST_SCREEN = [...WORKSPACE, ...DAILY, ...EDITOR];

/**
 * Left to itself, a build makes a file of each part that two screens share, and the first visit waits for a
 * hundred of them. Here each module of the first screen goes into the first of these files that takes it. All that
 * it imports is in that file or in one before it, so that everything runs in its order.
 */
const FILES: { name: string; pages: string[]; ifShared?: true }[] = [
  { name: 'reading', pages: ['src/sharing/published/PublicDocumentPage.tsx'] },
  {
    name: 'kit',
    pages: ['src/sharing/published/PublicArtifactPage.tsx', 'src/account/PrimerWorkspacePage.tsx'],
  },
  { name: 'workspace', pages: WORKSPACE },
  // Whoever needs a part of the notes or of the editor doesn't load the rest.
  { name: 'notes', pages: DAILY, ifShared: true },
  { name: 'daily', pages: DAILY },
  { name: 'texts', pages: EDITOR, ifShared: true },
  { name: 'editor', pages: EDITOR },
];

export function firstScreen(root: string): Rolldown.CodeSplittingOptions {
  let files: Map<string, string> | undefined;
  const name: Rolldown.CodeSplittingNameFunction = (id, modules) => {
    files ??= layOut(root, modules);
    return files.get(id) ?? null;
  };
  return {
    // What every page begins with stays together.
    groups: [{ name: 'start', tags: ['$initial'] }, { name }],
    includeDependenciesRecursively: false,
  };
}

/** Puts these files beside themselves as small as they get, which takes longer than a server has while somebody waits. */
export function packedFirstScreen(): Plugin {
  const isFirst = new RegExp(
    `^assets/(${['index', ...FILES.map(({ name }) => name)].join('|')})-.*\\.(js|css)$`,
  );
  return {
    name: 'packed-first-screen',
    apply: 'build',
    async writeBundle({ dir = '' }, bundle) {
      const files = Object.keys(bundle).filter((name) => isFirst.test(name));
      await Promise.all(
        files.map(async (name) => {
          const file = join(dir, name);
          await writeFile(`${file}.br`, await brotli(await readFile(file), SMALLEST));
        }),
      );
    },
  };
}

const brotli = promisify(brotliCompress);
const SMALLEST = { params: { [constants.BROTLI_PARAM_QUALITY]: constants.BROTLI_MAX_QUALITY } };

function layOut(root: string, modules: Modules): Map<string, string> {
  const at = (sources: string[]) => sources.map((source) => join(root, source));
  const isFirst = reached(at(FIRST_SCREEN), modules);
  const isShared = neededElsewhere(at([START]), at(FIRST_SCREEN), modules);
  const files = new Map<string, string>();
  for (const { name, pages, ifShared } of FILES) {
    for (const id of reached(at(pages), modules)) {
      if (!isFirst.has(id) || files.has(id) || (ifShared && !isShared.has(id))) continue;
      if (!isShared.has(id) || !LIBRARY.test(id)) files.set(id, name);
    }
  }
  return files;
}

/** What several need of these stays a file of its own: few of them need the rest of a screen. */
const LIBRARY = /node_modules\/(?!lucide-react)/;

const FRAMEWORK = /@blocknote\/core/;

/** By what is loaded later, other than those that need the editor's whole framework. */
function neededElsewhere(start: string[], first: string[], modules: Modules): Set<string> {
  const late = new Set<string>();
  const found = new Set(start);
  for (const id of found) {
    const { importedIds = [], dynamicallyImportedIds = [] } = modules.getModuleInfo(id) ?? {};
    for (const imported of [...importedIds, ...dynamicallyImportedIds]) found.add(imported);
    for (const imported of dynamicallyImportedIds)
      if (!first.includes(imported)) late.add(imported);
  }
  const needed = [...late].map((id) => reached([id], modules));
  return new Set(
    needed.flatMap((ids) => ([...ids].some((id) => FRAMEWORK.test(id)) ? [] : [...ids])),
  );
}

/** The modules, and all that are loaded with them. */
function reached(roots: readonly string[], modules: Modules): Set<string> {
  const found = new Set(roots);
  for (const id of found) {
    const { importedIds = [], code = '' } = modules.getModuleInfo(id) ?? {};
    for (const imported of importedIds) {
      const icons = imported.endsWith(ALL_ICONS) ? iconsIn(code ?? '', imported, modules) : null;
      for (const needed of icons ?? [imported]) found.add(needed);
    }
  }
  return found;
}

const ALL_ICONS = '/lucide-react.mjs';

/** Everybody takes them out of one module, which imports them all. */
function iconsIn(code: string, all: string, modules: Modules): string[] {
  const [, imported = ''] = /import \{([^}]*)\} from ["']lucide-react["']/.exec(code) ?? [];
  const names = new Set(imported.match(/\w+/g));
  const lines = modules.getModuleInfo(all)?.code?.matchAll(/^export \{(.+)\} from '(.+)'/gm) ?? [];
  return [...lines]
    .filter(([, exported = '']) => exported.match(/[A-Z]\w*/g)?.some((name) => names.has(name)))
    .map(([, , file = '']) => join(dirname(all), file));
}
