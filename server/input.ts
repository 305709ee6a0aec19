import { randomUUID } from 'node:crypto';
import { z } from 'zod';
import { ROWS_AT_ONCE } from '../src/records/kinds';
import { DOCUMENT, TEXT, TITLE } from './limits';

/** A whole number; addresses and some pickers bring it as text. */
export const whole = z
  .union([
    z.number(),
    z
      .string()
      .regex(/^-?\d+$/)
      .transform(Number),
  ])
  .pipe(z.number().int());

/** The id of a document, recap, canvas, clip or task. */
export const itemId = whole.pipe(z.number().positive());

/** A few of them; an address brings them with commas in between. */
export const itemIds = z.preprocess(
  (value) => (typeof value === 'string' ? value.split(',') : value),
  z.array(itemId).max(ROWS_AT_ONCE),
);

/** The document that an item lies in; null and an emptied picker mean the top level. */
export const folderId = z.preprocess((value) => (value === '' ? null : value), itemId.nullable());

/** "1", "true" and true. */
export const flag = z.preprocess(
  (value) => value === true || value === 'true' || value === '1' || value === 1,
  z.boolean(),
);

/** Written text. The database takes everything but the zero character. */
const written = (most: number) =>
  z
    .string()
    .max(most, 'El texto es demasiado largo.')
    .transform((given) => given.replaceAll('\0', ''));

export const text = written(TEXT);
export const documentText = written(DOCUMENT);
/** What a document, recap or board is called. */
export const itemName = written(TITLE);

export const inWorkspace = z.object({ workspace_id: z.string() });

/** For functions that run in no transaction, and see for themselves that they do nothing twice. */
export const requestId = z.uuid().default(() => randomUUID());

/** How many are asked for, of a list that may be endless. */
export const upTo = (most: number) => whole.pipe(z.number().min(1).max(most));

/** How many of a list the caller has already. */
export const offset = whole.pipe(z.number().min(0)).default(0);
