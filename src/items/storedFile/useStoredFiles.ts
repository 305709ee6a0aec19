import { useMemo } from 'react';
import { htmlViewUrl, signAssetUrl } from '../../backend/assets';
import { ServerFunctionError } from '../../backend/caller';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { openWhenKnown } from '../../platform/duringPress';
import { direccionSegura } from '../../platform/safeAddress';
import type { DocumentFile } from '../../records/document';
import { downloadBlob } from '../../ui/downloadBlob';
import { mostrarError } from '../../ui/kit';
import { downloadNameFor, shownAs } from './kinds';

type Stored = Pick<DocumentFile, 'file_url' | 'file_name'> & Partial<DocumentFile>;

/** What can be done with a file that lies in the storage. Its address may come out of a text. */
export function useStoredFiles(workspaceId: string) {
  const { getToken } = useAuth();
  return useMemo(() => {
    const addressOf = async ({ file_url, workspace_id }: Stored) => {
      const signed = await signAssetUrl(file_url, workspace_id || workspaceId, getToken);
      return direccionSegura(signed);
    };
    const read = async (file: Stored): Promise<Blob> => {
      const address = await addressOf(file);
      const response = address ? await fetch(address) : Response.error();
      if (response.ok) return response.blob();
      const message = traducir('No se pudo descargar el archivo');
      throw new ServerFunctionError(message, response.status, {});
    };
    return {
      addressOf,
      read,
      openOutside: (file: Stored) =>
        openWhenKnown(
          addressOf(file).then((address) =>
            address && shownAs(file) === 'page' ? htmlViewUrl(address) : address,
          ),
        ),
      async download(file: Stored) {
        try {
          downloadBlob(await read(file), downloadNameFor(file));
        } catch (error) {
          console.error('[docs] download:', error);
          mostrarError(traducir('No se pudo descargar el archivo'));
        }
      },
    };
  }, [workspaceId, getToken]);
}
