import { z } from 'zod';
import { oneLine as inOneLine } from '../../src/records/oneLine';
import { contentAsMarkdown } from '../documents/asMarkdown';
import type { Visit } from '../frame';

/** Something that outside programs can do: a name for functions that exist, whose rights hold for it. */
export interface Tool<Input extends z.ZodObject = z.ZodObject> {
  name: string;
  title: string;
  /** For the model that chooses among the tools. */
  description: string;
  input: Input;
  /** Programs ask their person before they use one that does more than read. */
  does: 'reads' | 'adds' | 'changes';
  /** Answers text for a model to read. */
  run(visit: Visit, input: z.infer<Input>): Promise<string>;
}

/** Takes no fields that it doesn't know: a misspelt one would be dropped, and the program never hear of it. */
export function tool<Shape extends z.ZodRawShape>({
  input,
  ...rest
}: Omit<Tool<z.ZodObject<Shape>>, 'input'> & { input: Shape }): Tool {
  return { ...rest, input: z.strictObject(input) } as unknown as Tool;
}

export const workspace_id = z.string().describe('El id que da list_workspaces.');

/** Shorter in what a program is told than the pattern of a whole calendar. */
export const day = z
  .string()
  .regex(/^\d{4}-\d\d-\d\d$/)
  .describe('Un día, como 2027-03-09.');

export const markdown = z.string().min(1).max(200_000);

export const idFrom = (tool: string) => z.int().positive().describe(`Lo da ${tool}.`);

/** More than that fill a model's memory. */
const LINES_AT_ONCE = 200;
/** What a list is read with, so that nothing of it is missing without a word. */
export const ALL = 10_000;

export const from = z
  .int()
  .nonnegative()
  .default(0)
  .describe('Cuántos saltear: lo dice la lista que no entra entera.');

/** The lines of a list from there on, or what to say where it has none. One that goes on says so. */
export function lines<Item>(
  list: readonly Item[],
  from: number,
  told: (item: Item) => string,
  none: string,
): string {
  const shown = list.slice(from, from + LINES_AT_ONCE).map(told);
  const end = from + shown.length;
  if (from > 0 || end < list.length) {
    const next = end < list.length ? ` Las que siguen: from ${end}.` : '';
    shown.push(`(De ${list.length} en total, de la ${from + 1} a la ${end}.${next})`);
  }
  return shown.join('\n') || none;
}

/** A stored text for a program, which may send it back or bring a part of it into another one. */
export const textOf = (content: string | null | undefined): string =>
  contentAsMarkdown(content, { isReadBack: true });

/** Names and titles are foreign text: a line of a list stays one. */
export const oneLine = (text: string | null | undefined, most = 300): string => {
  const line = inOneLine(text ?? '');
  return line.length > most ? `${line.slice(0, most)}…` : line;
};
