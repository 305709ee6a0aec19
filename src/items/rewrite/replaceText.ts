import { updateDocumentRequest } from '../../backend/calls/documents';
import type { RichTextEditorHandle } from '../../editor';
import { traducir } from '../../i18n';
import { avisar, mostrarError } from '../../ui/kit';
import { isBlank, putInPlace, type Target } from './target';

export interface TextoAbierto {
  workspaceId: string | null;
  /** A document that is open to be written in; a recap has none. */
  documentId?: number | null;
  /** Under which the device keeps what is wished for this text. */
  wishKey: string;
  /** The text that is on the screen now. */
  editor: () => RichTextEditorHandle | null;
  getToken: () => string | null;
}

/**
 * Puts in what was written anew, and says what became of the text that stood there: a document keeps it among its
 * versions. Answers false where there is nothing to replace any more.
 */
export function replaceText(
  { workspaceId, documentId, getToken }: TextoAbierto,
  editor: RichTextEditorHandle,
  target: Pick<Target, 'isWhole' | 'blocks'>,
  html: string,
): boolean {
  const before = isBlank(editor) ? null : JSON.stringify(editor.document);
  const outcome = putInPlace(editor, target, html);
  if (outcome === 'gone') return false;
  const beside =
    outcome === 'beside' &&
    traducir('Lo que se escribió mientras tanto quedó junto al texto nuevo.');
  if (!workspaceId || !documentId || !before) {
    if (beside) avisar(beside, { tipo: 'info' });
    return true;
  }
  const kept = traducir('El texto anterior quedó en el historial de versiones.');
  updateDocumentRequest(workspaceId, documentId, { keep_version: before }, getToken()).then(
    () => avisar(beside ? `${beside} ${kept}` : kept, { tipo: 'info' }),
    () => mostrarError(traducir('El texto anterior no se pudo guardar en el historial.')),
  );
  return true;
}
