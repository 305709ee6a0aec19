import { readdir } from 'node:fs/promises';
import { type ZodType, z } from 'zod';
import { TEXT, TITLE } from '../../server/limits';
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
/** A list may become thousands of rows. */
const MOST_ROWS_MS = 2000;
/** Below this it's the rest of the machine that is measured. */
const NOTHING_MS = 150;
/** What is read in a process of its own has twenty seconds there. */
const GIVES_UP_MS = 30_000;

/** Items of a list that says nothing of how many it takes, and the letters that each of them has at least. */
const ITEMS = 5000;
const OF_ITEM = 100;

/**
 * Asks each function that takes a text, or texts in a list, with such shapes, at one length and at twice that, and names
 * those that take much longer then, or too long of all others at the longest text that they permit.
 */
export async function textsOfEveryShape({ buildDir }: Setting): Promise<void> {
  const start = () => serverApart({ buildDir, people: 2, oneOfEach: true });
  const extras = await fieldsOfCallers();
  let server = await start();
  let texts = 0;
  for (const { call, name, method, field, schema, longest } of await fieldsWithTexts()) {
    const [, action] = call.split(':');
    const fields = { action, accion: action, ...extras[call] };
    const goal = typeof filled(schema, '') === 'string' ? MOST_MS : MOST_ROWS_MS;
    texts += 1;
    for (const [shape, make] of Object.entries(SHAPES)) {
      const timeOf = async (letters: number) => {
        const given = {
          [field]: filled(schema, make(letters)),
          [`${field}_base`]: filled(schema, FORMER(letters)),
        };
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
      // Some things are done once, such as closing a day.
      const longer = Math.max(one, twice);
      const most = longer > goal || longest <= 2 * LETTERS ? longer : await timeOf(longest);
      if (most > goal) report(what, { value: most, unit: 'ms', goal });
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
      return [...textsIn(asked.input)].map(([field, schema]) => ({
        call,
        name,
        method,
        field,
        schema,
        longest: longestOf(schema),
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
  required?: string[];
  items?: Schema;
  maxItems?: number;
}

const partsOf = ({ anyOf, oneOf, allOf }: Schema) => anyOf ?? oneOf ?? allOf;

/** Names, ids and words of a few letters hold up nobody. */
function longestOf(schema: Schema): number {
  const parts = partsOf(schema) ?? (schema.properties && Object.values(schema.properties));
  if (parts) return Math.max(0, ...parts.map(longestOf));
  if (schema.items) return Math.min(TEXT, (schema.maxItems ?? ITEMS) * longestOf(schema.items));
  const { type, format, pattern, enum: some, const: only, maxLength = TEXT } = schema;
  const isText = type === 'string' && !format && !pattern && !some && only === undefined;
  return isText ? Math.min(maxLength, TEXT) : 0;
}

/** Something good for a field. All that it holds shares the text, and a list has as many items as it may. */
function filled(schema: Schema, text: string, place = 0): unknown {
  const parts = partsOf(schema);
  const longest = parts?.toSorted((a, b) => longestOf(b) - longestOf(a))[0];
  if (longest) return filled(longest, text, place);
  const { type, items, maxItems = ITEMS, properties, required, enum: some } = schema;
  if (items) {
    const count = Math.min(maxItems, Math.ceil(text.length / OF_ITEM));
    return shared(text, count).map((part, index) => filled(items, part, index));
  }
  if (properties) {
    const given = Object.entries(properties).filter(
      ([name, field]) => required?.includes(name) || longestOf(field) > TITLE,
    );
    const parts = shared(text, given.length);
    return Object.fromEntries(
      given.map(([name, field], index) => [name, filled(field, parts[index] ?? '', place)]),
    );
  }
  if (some) return some[place % some.length];
  if (type !== 'string') return schema.const ?? 1;
  return longestOf(schema) > TITLE ? text.slice(0, schema.maxLength) : `${place}`;
}

function shared(text: string, among: number): string[] {
  const size = Math.ceil(text.length / among);
  return Array.from({ length: among }, (_, index) => text.slice(index * size, (index + 1) * size));
}

/** Many texts are made clean first, and may be so long afterwards. */
const limit: z.core.JSONSchemaGeneratorParams['override'] = ({ zodSchema, jsonSchema }) => {
  const clean = zodSchema instanceof z.ZodPipe && zodSchema.out;
  if (clean instanceof z.ZodString && clean.maxLength) jsonSchema.maxLength = clean.maxLength;
};

/** The fields of a function that take a long text, or many texts. */
function textsIn(input: ZodType): Map<string, Schema> {
  const fields = new Map<string, Schema>();
  const look = (schema: Schema) => {
    partsOf(schema)?.forEach(look);
    for (const [name, field] of Object.entries(schema.properties ?? {})) {
      const isOther = /(?:^|_)(?:ids?|base|hash|token)$/.test(name);
      if (longestOf(field) >= 2 * LETTERS && !isOther) fields.set(name, field);
    }
  };
  look(z.toJSONSchema(input, { io: 'input', unrepresentable: 'any', override: limit }) as Schema);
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
