import { isRecord } from '../records/isRecord';
import { esRutaPropia } from './sameSite';
import { readJson, removeKey, removeSessionKey, sessionText, writeJson } from './storage';

const KEY = 'postAuthRedirect';
const POST_AUTH_REDIRECT_TTL = 86_400_000;

/** Remembers where to go once the person has an account and is signed in. */
export function guardarRedireccionPostLogin(path: unknown, now = Date.now()): void {
  if (esRutaPropia(path)) writeJson(KEY, { to: path, at: now });
}

/** Takes the remembered path; whoever asks first gets it. */
export function tomarRedireccionPostLogin(now = Date.now()): string | null {
  const stored = freshPath(readJson(KEY), now);
  removeKey(KEY);
  const ofThisTab = sessionText(KEY);
  removeSessionKey(KEY);
  const candidate = stored ?? ofThisTab;
  return esRutaPropia(candidate) ? candidate : null;
}

function freshPath(record: unknown, now: number): string | null {
  if (!isRecord(record) || !record.to) return null;
  const age = now - Number(record.at);
  return age >= 0 && age < POST_AUTH_REDIRECT_TTL ? String(record.to) : null;
}
