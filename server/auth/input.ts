import { z } from 'zod';

export const emailInput = z
  .string()
  .trim()
  .toLowerCase()
  .pipe(z.email('Ese email no parece válido').max(320));

/** Long enough for any phrase; longer ones would only keep the server busy. */
export const passwordInput = z.string().max(1000);
