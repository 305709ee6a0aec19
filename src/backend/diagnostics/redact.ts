import { API_TOKEN_PREFIX } from '../../records/apiToken';

const KEY =
  '(?:api[-_]?key|(?:access|refresh|id)[-_]?token|token(?:[-_]?hash)?|secret|password|passwd|authorization|auth)';
// Inside JSON that was itself written into JSON, the quotation marks have backslashes before them.
const KEY_END = `\\\\*["']?\\s*(?:[:=]|%3D)\\s*`;
const MARKED = '(?!«|(?:Bearer|Basic)\\s)';

/** In this order: each rule works on what the ones before it left. */
const REDACTION_RULES: [secret: RegExp, marker: string][] = [
  [/eyJ[\w-]{8,}\.[\w-]{8,}\.[\w-]+/g, '«jwt»'],
  [new RegExp(`\\b${API_TOKEN_PREFIX}[\\w-]{8,}`, 'g'), `«${API_TOKEN_PREFIX}token»`],
  [/\b(?:sbp|sb_secret|sb_publishable)_[\w-]{20,}/g, '«backend_key»'],
  [/\b(Bearer|Basic)\s+[\w.~+/=-]{10,}/gi, '$1 «token»'],
  [/\b(?:gh[pousr]|github_pat)_\w{20,}/g, '«github_token»'],
  [/\bsk-[\w-]{20,}/g, '«api_key»'],
  // The page that finishes a sign-in waits with a live credential in its address.
  [/((?:[?&#]|%3F|%26|%23)(?:token_hash|code)(?:=|%3D))(?:(?!%26|«)[^&#\s"'])+/gi, '$1«oculto»'],
  // A quoted value ends at its closing mark: a password may hold blanks and commas.
  [
    new RegExp(
      `(${KEY}${KEY_END})(?<open>\\\\*["'])${MARKED}(?:(?!(?<!\\\\)\\k<open>).){6,}`,
      'gi',
    ),
    '$1$<open>«oculto»',
  ],
  [
    new RegExp(
      `(${KEY}${KEY_END}\\\\*["']?(?:(?:Bearer|Basic)\\s+)?)${MARKED}[^\\s"',;}&]{6,}`,
      'gi',
    ),
    '$1«oculto»',
  ],
];

/** The value as text, every secret replaced by a marker. Cut a text after this, never before. */
export function redactSecrets(value: unknown): string {
  let text = String(value ?? '');
  for (const [secret, marker] of REDACTION_RULES) text = text.replace(secret, marker);
  return text;
}

export function redactAndCut(value: unknown, length: number): string {
  return redactSecrets(value).slice(0, length);
}
