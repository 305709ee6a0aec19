import { readdir } from 'node:fs/promises';
import { type ZodType, z } from 'zod';
import { TEXT } from '../../server/limits';
import { loadFunctions } from '../../server/registry';
import type { Callers } from '../../server/testing/callers';
import { calls } from '../../server/testing/everyCall';
import { report } from './report';
import { type ServerApart, type Setting, serverApart } from './setting';

const repeated = (words: string) => (letters: number) =>
  words.repeat(Math.ceil(letters / words.length)).slice(0, letters);
const lines = (lineAt: (place: number) => string) => (letters: number) => {
  const all: string[] = [];
  for (let length = 0; length < letters; length += (all.at(-1)?.length ?? 0) + 1) {
    all.push(lineAt(all.length));
  }
  return all.join('\n').slice(0, letters);
};

/** What makes a text slow to read, where somebody compares each part of it with each other one. */
const SHAPES: Record<string, (letters: number) => string> = {
  'one name many times': repeated('Ana '),
  'no blank': (letters) => `${'a'.repeat(letters - 20)} editor-assets/a/b.c`,
  'blanks alone': (letters) => `a${' '.repeat(letters - 2)}b`,
  'thousands of points': repeated('- a\n'),
  'lists in lists': lines((place) => `${' '.repeat(2 * (place % 60))}- a${place}`),
  'other lines': lines((place) => `Fila ${(place * 7919) % 100_003}`),
  'marks that nothing closes': repeated('**_[`<'),
};
/** Without a line of the others. */
const FORMER = lines((place) => `Antes ${place}`);

const LETTERS = 100_000;
/** Twice the text may take twice as long, and a little more. */
const MOST_GROWTH = 3;
const MOST_MS = 500;
/** Below this it's the rest of the machine that is measured. */
const NOTHING_MS = 150;
/** What is read in a process of its own has twenty seconds there. */
const GIVES_UP_MS = 30_000;

/**
 * Asks each function that takes a text with such shapes, at one length and at twice that, and names those that take much
 * longer then, or too long of all others at the longest text that they permit.
 */
export async function textsOfEveryShape({ buildDir }: Setting): Promise<void> {
  const start = () => serverApart({ buildDir, people: 2, oneOfEach: true });
  const extras = await fieldsOfCallers();
  let server = await start();
  let texts = 0;
  for (const { call, name, method, field, longest } of await fieldsWithTexts()) {
    const [, action] = call.split(':');
    const fields = { action, accion: action, ...extras[call] };
    texts += 1;
    for (const [shape, make] of Object.entries(SHAPES)) {
      const timeOf = async (letters: number) => {
        const given = { [field]: make(letters), [`${field}_base`]: FORMER(letters) };
        const took = await workFor(server, { name, method }, { ...fields, ...given });
        if (took === null) {
          await server.kill();
          server = await start();
        }
        return took ?? GIVES_UP_MS;
      };
      const one = await timeOf(LETTERS);
      const twice = one < GIVES_UP_MS ? await timeOf(2 * LETTERS) : one;
      const what = `${call} ${field}, ${shape}`;
      const growth = twice / Math.max(one, NOTHING_MS / 2);
      if (twice > NOTHING_MS && growth > MOST_GROWTH) {
        report(what, { value: growth, unit: 'times at twice the length', goal: MOST_GROWTH });
      }
      const most = twice > MOST_MS || longest <= 2 * LETTERS ? twice : await timeOf(longest);
      if (most > MOST_MS) report(what, { value: most, unit: 'ms', goal: MOST_MS });
    }
  }
  report('texts that functions take', { value: texts, unit: 'in every shape' });
  await server.stop();
}

/** How long the server works for a call; null where it doesn't answer. */
async function workFor(
  server: ServerApart,
  { name, method }: { name: string; method: string },
  fields: object,
): Promise<number | null> {
  const [{ token }] = server.people;
  const before = await server.worked();
  try {
    const reply = await fetch(`${server.url}/functions/v1/${name}`, {
      method,
      headers: { authorization: `Bearer ${token}`, 'content-type': 'application/json' },
      body: JSON.stringify({ ...server.fields, ...fields }),
      signal: AbortSignal.timeout(GIVES_UP_MS),
    });
    await reply.arrayBuffer();
  } catch {
    return null;
  }
  return (await server.worked()) - before;
}

/** Whatever takes something away is asked last: the others need it. */
const isLast = (call: string) => /delete|purge|remove|baja|leave|retire|merge/.test(call);

async function fieldsWithTexts() {
  const functions = [...(await loadFunctions()).values()].flat();
  const found = [...calls].flatMap(([call, methods]) => {
    const [name = ''] = call.split(':');
    return methods.flatMap((method) => {
      const asked = functions.find((each) => each.name === name && each.method === method);
      if (!asked || method === 'GET') return [];
      return [...textsIn(asked.input)].map(([field, longest]) => ({
        call,
        name,
        method,
        field,
        longest,
      }));
    });
  });
  return found.sort((a, b) => Number(isLast(a.call)) - Number(isLast(b.call)));
}

interface Schema {
  type?: string;
  maxLength?: number;
  format?: string;
  pattern?: string;
  enum?: unknown[];
  const?: unknown;
  anyOf?: Schema[];
  oneOf?: Schema[];
  allOf?: Schema[];
  properties?: Record<string, Schema>;
}

const partsOf = ({ anyOf, oneOf, allOf }: Schema) => anyOf ?? oneOf ?? allOf;

/** Names, ids and words of a few letters hold up nobody. */
function longestOf(schema: Schema): number {
  const parts = partsOf(schema);
  if (parts) return Math.max(...parts.map(longestOf));
  const { type, format, pattern, enum: some, const: only, maxLength = TEXT } = schema;
  const isText = type === 'string' && !format && !pattern && !some && only === undefined;
  return isText ? Math.min(maxLength, TEXT) : 0;
}

/** The fields of a function that take a long text, with the letters that they permit. */
function textsIn(input: ZodType): Map<string, number> {
  const fields = new Map<string, number>();
  const look = (schema: Schema) => {
    partsOf(schema)?.forEach(look);
    for (const [name, field] of Object.entries(schema.properties ?? {})) {
      const longest = longestOf(field);
      const isOther = /(?:^|_)(?:id|base|hash|token)$/.test(name);
      if (longest >= 2 * LETTERS && !isOther) fields.set(name, longest);
    }
  };
  look(z.toJSONSchema(input, { io: 'input', unrepresentable: 'any' }) as Schema);
  return fields;
}

/** What some functions need to take a call for a good one. */
async function fieldsOfCallers(): Promise<Record<string, object>> {
  const folder = new URL('../../server/testing/callers/', import.meta.url);
  const files = (await readdir(folder)).filter((name) => name !== 'index.ts');
  const callers = await Promise.all(
    files.map(async (name): Promise<Callers> => (await import(new URL(name, folder).href)).default),
  );
  const stated: Callers = Object.assign({}, ...callers);
  return Object.fromEntries(
    Object.entries(stated).map(([call, caller]) => [call, Array.isArray(caller) ? caller[1] : {}]),
  );
}
