import { useLayoutEffect } from 'react';
import { useAuth } from '../../backend/session';
import type { RichTextEditorProps } from '../types';
import type { Uploads } from './uploads';

/** Tells the uploads of a text where its files belong. */
export function useUploadSettings(
  uploads: Uploads,
  {
    workspaceId,
    documentId,
    maxUploadBytes,
    onFileUploaded,
  }: Pick<RichTextEditorProps, 'workspaceId' | 'documentId' | 'maxUploadBytes' | 'onFileUploaded'>,
) {
  const { getToken } = useAuth();
  useLayoutEffect(() => {
    uploads.owner = { workspaceId, documentId, maxUploadBytes, onFileUploaded, getToken };
  }, [uploads, workspaceId, documentId, maxUploadBytes, onFileUploaded, getToken]);
}
