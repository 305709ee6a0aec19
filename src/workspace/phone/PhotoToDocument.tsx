import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useMemo } from 'react';
import { createDocumentRequest } from '../../backend/calls/documents';
import { DOCUMENTS, FILES, rowsKey } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { prepareImageFile } from '../../items/making/prepareImageFile';
import { useImages } from '../../items/making/useImages';

interface PhotoToDocumentProps {
  workspaceId: string;
  photo: File;
  onDone: () => void;
}

/** Makes a document out of a photograph: the picture, and what is written in it. */
export default function PhotoToDocument({ workspaceId, photo, onDone }: PhotoToDocumentProps) {
  const client = useQueryClient();
  const { getToken } = useAuth();
  const needs = useMemo(() => {
    const reread = (list: typeof DOCUMENTS | typeof FILES) =>
      void client.invalidateQueries({ queryKey: rowsKey(list, workspaceId) });
    return {
      async addDocument({
        name,
        content,
        parent,
      }: {
        name: string;
        content: string;
        parent: number | null;
      }) {
        const made = await createDocumentRequest(workspaceId, name, content, getToken(), parent);
        if (!made) throw new Error(traducir('No se pudo crear el documento'));
        reread(DOCUMENTS);
        return made;
      },
      fileUploaded: () => reread(FILES),
    };
  }, [client, workspaceId, getToken]);
  const { createDocumentFromPhoto } = useImages(workspaceId, needs);
  const convert = useEffectEvent(async () => {
    await createDocumentFromPhoto(await prepareImageFile(photo));
    onDone();
  });
  useEffect(() => void convert(), []);
  return null;
}
