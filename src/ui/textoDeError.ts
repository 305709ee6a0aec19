import { traducir } from '../i18n';

/**
 * The words of an error for the person who is looking at the screen. What the browser itself throws,
 * and codes such as "JWT_EXPIRED", were written for programmers: then it is `otherwise`.
 */
export function textoDeError(error: unknown, otherwise: string): string {
  if (!(error instanceof Error) || OF_THE_BROWSER.test(error.name)) return otherwise;
  const text = error.message.trim();
  return text && !/^[A-Z\d_]+$/.test(text) ? traducir(text) : otherwise;
}

const OF_THE_BROWSER =
  /^(Type|Syntax|Range|Reference|Abort|Network|Timeout|Eval|URI|Aggregate)Error$/;
