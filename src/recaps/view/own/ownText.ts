import {
  type HashedText,
  newerOwnText,
  type OwnText,
  saveOwnPart,
} from '../../../backend/calls/recaps';
import type { Token } from '../../../backend/calls/request';
import type { RowId } from '../../../backend/events';
import { blocksAsMarkdown } from '../../../records/blocksAsMarkdown';
import { bloquesDeMarkdown } from '../../../records/markdown';
import { mergeContents } from '../../../records/mergeContents';
import { parsearBloques } from '../../../records/richContent';

/** The server keeps it as Markdown, the editor reads and writes blocks. */
export const storedOwnText = (part: OwnText | undefined): HashedText => ({
  text: JSON.stringify(bloquesDeMarkdown(part?.contenido ?? '')),
  hash: part?.contenido_hash ?? undefined,
});

export const ownTextAsMarkdown = (blocks: string) => blocksAsMarkdown(parsearBloques(blocks) ?? []);

/** Saves it, united with what the person wrote on another page since. Answers what is stored. */
export async function saveOwnText(
  recapId: RowId,
  blocks: string,
  base: HashedText,
  token?: Token,
): Promise<HashedText> {
  try {
    const saved = await saveOwnPart(recapId, ownTextAsMarkdown(blocks), base.hash, token);
    return { text: blocks, hash: saved?.contenido_hash ?? undefined };
  } catch (error) {
    const newer = newerOwnText(error);
    if (!newer) throw error;
    const theirs = storedOwnText(newer);
    return saveOwnText(recapId, mergeContents(blocks, base.text, theirs.text), theirs, token);
  }
}
