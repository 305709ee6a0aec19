import { useState } from 'react';
import { getDocumentsWithin } from '../../backend/calls/documents';
import { getSharedTrees } from '../../backend/calls/sharing';
import { useAuth } from '../../backend/session';
import { untilAnswered } from '../../backend/untilAnswered';
import { traducir } from '../../i18n';
import { archiveOf, tellMissing } from '../../items/export/archive';
import { ZipFolder } from '../../items/export/ZipFolder';
import { useStoredFiles } from '../../items/storedFile/useStoredFiles';
import { zipSafeName } from '../../records/archiveNames';
import type { Document } from '../../records/document';
import { downloadBlob } from '../../ui/downloadBlob';
import { avisar, mostrarError } from '../../ui/kit';
import { useDocsHost, useDocsLists } from '../contexts';
import type { OpenText } from '../document/useSavedText';

interface Options {
  document: Document;
  typed: OpenText;
}

/** Saves a document with everything below it as one archive on the person's device. */
export function useDocExport({ document, typed }: Options) {
  const { workspaceId } = useDocsHost();
  const lists = useDocsLists();
  const { getToken } = useAuth();
  const { read } = useStoredFiles(workspaceId);
  const [isExporting, setExporting] = useState(false);

  /** The server knows more of it by now, and guests may have placed nothing of it in this workspace. */
  async function whatLiesBelow() {
    if (document.shared) {
      const trees = await untilAnswered(() => getSharedTrees(getToken()));
      const { documents, meetings: docMeetings, canvases: docCanvases } = trees;
      return { documents, docMeetings, docCanvases };
    }
    const read = () => getDocumentsWithin(workspaceId, document.id, getToken());
    return { ...lists, documents: await untilAnswered(read) };
  }

  async function write() {
    const missing = new Set<string>();
    // Comes when somebody exports.
    const [{ addDocumentToZip }, { contentAsMarkdown }] = await Promise.all([
      import('./addDocumentToZip'),
      import('../../editor/stored/contentAsMarkdown'),
    ]);
    await typed.flush();
    const root = new ZipFolder();
    await addDocumentToZip(document, root.folder(document.name), {
      workspaceId,
      read,
      lists: await whatLiesBelow(),
      token: getToken,
      markdown: contentAsMarkdown,
      onMissing: (name) => missing.add(name || traducir('Sin título')),
    });
    downloadBlob(await archiveOf(root), `${zipSafeName(document.name)}.zip`);
    return [...missing];
  }

  return async () => {
    if (isExporting) return;
    setExporting(true);
    avisar(traducir('Preparando el ZIP…'), { tipo: 'info' });
    try {
      tellMissing(await write());
    } catch (error) {
      console.error('ZIP export error:', error);
      mostrarError(traducir('No se pudo exportar el ZIP.'));
    } finally {
      setExporting(false);
    }
  };
}
