import type { Context } from 'hono';
import { type ZodType, z } from 'zod';
import { jsonOf } from '../json';
import { refuse } from '../refusal';

export const emailInput = z
  .string()
  .trim()
  .toLowerCase()
  .pipe(z.email('Ese email no parece válido').max(320));

/** Long enough for any phrase; longer ones would only keep the server busy. */
export const passwordInput = z.string().max(1000);

/** The JSON body of a request to one of the plain routes; named functions have theirs read by the frame. */
export async function read<Fields>({ req }: Context, shape: ZodType<Fields>): Promise<Fields> {
  return parse(shape, await jsonOf(req));
}

export function parse<Fields>(shape: ZodType<Fields>, given: unknown): Fields {
  const { success, data } = shape.safeParse(given);
  return success ? data : refuse(400, 'Al pedido le faltan datos.', 'validation_failed');
}
