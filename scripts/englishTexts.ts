import { readdir, readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { type Plugin, parseSync, transformWithOxc, Visitor } from 'vite';

type Texts = Record<string, string>;

/**
 * A build gives each module the English of the texts that stand in it, so that those of a section are
 * loaded with the section. What the server says, and what stands nowhere, is there from the start.
 */
export function englishTexts(root: string): Plugin {
  const src = join(root, 'src');
  const table = join(src, 'i18n/english.ts');
  let ofModule: Map<string, Texts>;
  let always: Texts;

  return {
    name: 'english-texts',
    apply: 'build',
    enforce: 'pre',
    async buildStart() {
      const modules = await sourcesIn(src);
      const english = await readTables(modules.filter(isTable));
      const known = async (file: string) =>
        (await textsIn(file)).filter((text) => Object.hasOwn(english, text));
      const pick = (texts: string[]): Texts =>
        Object.fromEntries(texts.map((text) => [text, english[text] ?? text]));

      ofModule = new Map();
      for (const file of modules.filter((file) => !isTable(file))) {
        const texts = await known(file);
        if (texts.length) ofModule.set(file, pick(texts));
      }
      const inModules = new Set([...ofModule.values()].flatMap(Object.keys));
      const ofServer = await Promise.all((await sourcesIn(join(root, 'server'))).map(known));
      const nowhere = Object.keys(english).filter((text) => !inModules.has(text));
      always = pick([...nowhere, ...ofServer.flat()]);
    },
    transform: {
      filter: { id: /\.tsx?$/ },
      handler(code, id) {
        if (!ofModule.has(id)) return null;
        return { code: `${code}\nimport ${JSON.stringify(`${id}?english`)};`, map: null };
      },
    },
    load(id) {
      if (id === table) {
        return `export const english = new Map(Object.entries(${JSON.stringify(always)}));`;
      }
      const texts = id.endsWith('?english') && ofModule.get(id.replace('?english', ''));
      if (!texts) return null;
      return `import { english } from ${JSON.stringify(table)};
        Object.entries(${JSON.stringify(texts)}).forEach(([text, own]) => english.set(text, own));`;
    },
  };
}

const isTable = (file: string) => file.endsWith('messages.en.ts');

async function sourcesIn(folder: string): Promise<string[]> {
  const files = await readdir(folder, { recursive: true });
  return files
    .filter((file) => /\.tsx?$/.test(file) && !/\.test\.|(^|\/)(testing|gallery)\//.test(file))
    .map((file) => join(folder, file));
}

async function readTables(files: string[]): Promise<Texts> {
  const tables = files.map(async (file) => {
    const { code } = await transformWithOxc(await readFile(file, 'utf8'), file);
    const address = `data:text/javascript,${encodeURIComponent(code)}`;
    const { default: texts }: { default: Texts } = await import(address);
    return texts;
  });
  return Object.assign({}, ...(await Promise.all(tables)));
}

/** Every text between quotes. */
async function textsIn(file: string): Promise<string[]> {
  const texts = new Set<string>();
  const { program } = parseSync(file, await readFile(file, 'utf8'));
  new Visitor({
    Literal: ({ value }) => void (typeof value === 'string' && texts.add(value)),
    TemplateElement: ({ value }) => void texts.add(value.cooked ?? ''),
  }).visit(program);
  return [...texts];
}
