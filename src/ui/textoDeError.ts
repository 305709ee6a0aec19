import { traducir } from '../i18n';

/**
 * The words of an error for the person who is looking at the screen. What the browser itself throws,
 * codes such as "JWT_EXPIRED" and bare statuses were written for programmers: then it is `otherwise`.
 */
export function textoDeError(error: unknown, otherwise: string): string {
  if (!(error instanceof Error) || OF_THE_BROWSER.test(error.name)) return otherwise;
  const text = error.message.trim();
  const isForPeople = !FOR_PROGRAMMERS.test(text) && !WITHOUT_ANSWER.test(text);
  return text && isForPeople ? traducir(text) : otherwise;
}

/** The same for the operations that answer with the text of their failure, such as the sign-in. */
export function textoDeFallo(
  text: string,
  otherwise = traducir('No se pudo completar. Probá de nuevo.'),
): string {
  if (WITHOUT_ANSWER.test(text)) {
    return traducir('El servidor no responde. Revisá tu conexión y probá de nuevo.');
  }
  return textoDeError(new Error(text), otherwise);
}

const OF_THE_BROWSER =
  /^(Type|Syntax|Range|Reference|Abort|Network|Timeout|Eval|URI|Aggregate)Error$/;
const FOR_PROGRAMMERS = /^[A-Z\d_]+$|\bHTTP \d{3}$|^Error calling |^Unexpected token/;
/** How the browsers, and the callers of the backend, say that no answer came. */
const WITHOUT_ANSWER = /^(failed to fetch|load failed|networkerror|network error|error de red)/i;
