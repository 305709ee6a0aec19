import { callForData, type Token } from './request';

export type Correccion = {
  /** The block in which it is. */
  id: string;
  mal: string;
  bien: string;
};

/** Corrections for words that the dictionaries have no suggestion for; null where nobody can tell. */
export async function corregirOrtografia(
  workspaceId: string,
  bloques: { id: string; texto: string }[],
  token: Token,
  palabras: string[],
) {
  const fields = { workspace_id: workspaceId, bloques, palabras };
  return (await callForData('correct-spelling', fields, token)) ?? null;
}
