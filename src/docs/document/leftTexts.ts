import { getDocument, saveTypedDocument } from '../../backend/calls/documents';
import { editTogether } from '../../backend/editedTogether';
import { keepShared, saveClosedText } from '../../backend/typedText';

/** Saves what an earlier page left of a document's text or name. */
export async function saveLeftText(key: string): Promise<void> {
  const [, number, field] = /^document_(\d+)_(content|name)$/.exec(key) ?? [];
  if (!number) return;
  const id = Number(number);
  const document = await getDocument(id);
  if (!document) return;
  const isName = field === 'name';
  await saveClosedText(key, {
    stored: (isName ? document.name : document.content) ?? '',
    async save(text) {
      const stop = editTogether('document', id);
      const fields = isName ? { name: text } : { content: text };
      await saveTypedDocument(document.workspace_id, id, fields).finally(stop);
    },
    merge: keepShared,
  });
}
