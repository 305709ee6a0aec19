import { useState } from 'react';
import { getDocumentsWithin } from '../../backend/calls/documents';
import { useAuth } from '../../backend/session';
import { untilAnswered } from '../../backend/untilAnswered';
import { traducir } from '../../i18n';
import { ZIP_OPTIONS, ZipFolder, zipSafeName } from '../../items/export/ZipFolder';
import { useStoredFiles } from '../../items/storedFile/useStoredFiles';
import type { Document } from '../../records/document';
import { downloadBlob } from '../../ui/downloadBlob';
import { avisar, mostrarError } from '../../ui/kit';
import { useDocsHost, useDocsLists } from '../contexts';
import type { OpenText } from '../document/useSavedText';

interface Options {
  document: Document;
  typed: OpenText;
}

const TOLD = 3;

/** Saves a document with everything below it as one archive on the person's device. */
export function useDocExport({ document, typed }: Options) {
  const { workspaceId } = useDocsHost();
  const lists = useDocsLists();
  const { getToken } = useAuth();
  const { read } = useStoredFiles(workspaceId);
  const [isExporting, setExporting] = useState(false);

  async function write() {
    const missing = new Set<string>();
    // Comes when somebody exports.
    const [{ zip }, { addDocumentToZip }, { contentAsMarkdown }] = await Promise.all([
      import('fflate'),
      import('./addDocumentToZip'),
      import('../../editor/stored/contentAsMarkdown'),
    ]);
    await typed.flush();
    // What others shared is listed whole; of the own, the server knows what lies below by now.
    const documents = document.shared
      ? lists.documents
      : await untilAnswered(() => getDocumentsWithin(workspaceId, document.id, getToken()));
    const root = new ZipFolder();
    await addDocumentToZip(document, root.folder(document.name), {
      ...{ workspaceId, read, lists: { ...lists, documents } },
      token: getToken,
      markdown: contentAsMarkdown,
      onMissing: (name) => missing.add(name || traducir('Sin título')),
    });
    const archive = await new Promise<Uint8Array<ArrayBuffer>>((resolve, reject) =>
      zip(root.entries, ZIP_OPTIONS, (error, data) =>
        error ? reject(error) : resolve(data as Uint8Array<ArrayBuffer>),
      ),
    );
    downloadBlob(
      new Blob([archive], { type: 'application/zip' }),
      `${zipSafeName(document.name)}.zip`,
    );
    return [...missing];
  }

  return async () => {
    if (isExporting) return;
    setExporting(true);
    avisar(traducir('Preparando el ZIP…'), { tipo: 'info' });
    try {
      const missing = await write();
      if (missing.length > 0) {
        const rest = missing.length > TOLD ? '…' : '';
        const nombres = missing.slice(0, TOLD).join(', ') + rest;
        mostrarError(traducir('El ZIP salió incompleto. Falta: {{nombres}}', { nombres }));
      }
    } catch (error) {
      console.error('ZIP export error:', error);
      mostrarError(traducir('No se pudo exportar el ZIP.'));
    } finally {
      setExporting(false);
    }
  };
}
