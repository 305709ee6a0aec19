import { traducir } from '../../i18n';
import { mostrarError } from '../../ui/kit';
import type { RichEditor } from '../schema';
import { flattenToTextBlocks, holdsFiles, needsFlattening } from '../stored/flatten';
import { insertOverSelected } from './insertBlocks';

interface Paste {
  event: ClipboardEvent;
  editor: RichEditor;
}

/** What is pasted into a note comes down to lines of text. It always answers that it did the pasting. */
export function simplePasteHandler({ event, editor }: Paste): boolean {
  const { clipboardData: clipboard } = event;
  const own = clipboard?.getData('blocknote/html') ?? '';
  const html = clipboard?.getData('text/html') ?? '';
  const text = clipboard?.getData('text/plain') ?? '';
  const isFileAlone = !own && !html && !text && Boolean(clipboard?.files.length);
  try {
    const blocks = editor.tryParseHTMLToBlocks(own || html);
    if (isFileAlone || holdsFiles(blocks)) tellTextAlone();
    if (needsFlattening(blocks)) insertOverSelected(editor, flattenToTextBlocks(blocks));
    else if (own) editor.pasteHTML(own, true);
    else if (html) editor.pasteHTML(html);
    // Markdown has been taken before.
    else if (text) editor.pasteText(text);
  } catch {
    if (text) editor.pasteText(text);
  }
  return true;
}

/** Pictures and files that are pasted into a note would vanish without a word. */
export const tellTextAlone = () =>
  mostrarError(traducir('Acá entra sólo texto. Las imágenes y los archivos van en un documento.'));
