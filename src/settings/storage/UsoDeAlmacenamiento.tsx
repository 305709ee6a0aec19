import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { deleteDocumentFile } from '../../backend/calls/files';
import { getStorageUsage } from '../../backend/calls/workspaces';
import { showInReading } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { useWorkspace } from '../../backend/workspace';
import { traducir } from '../../i18n';
import { ConfirmarAccionModal, NoSePudoLeer } from '../../ui/kit';
import { Spinner } from '../../ui/Spinner';
import { ArchivosPesados } from './ArchivosPesados';
import { PorTipo } from './PorTipo';
import { PorWorkspace } from './PorWorkspace';
import styles from './Storage.module.css';
import {
  type ArchivoPesado,
  formatearTamano,
  resumenDelUso,
  sinArchivo,
  type UsoDeWorkspace,
} from './usage';

const KEY = ['storage usage'];

/** What the stored files of all the person's workspaces take, and which ones are worth deleting. */
export function UsoDeAlmacenamiento() {
  const { getToken } = useAuth();
  const { userWorkspaces, selectedWorkspaceId } = useWorkspace();
  const client = useQueryClient();
  const [porEliminar, setPorEliminar] = useState<ArchivoPesado | null>(null);
  const { data, isPending, isError, refetch } = useQuery({
    queryKey: KEY,
    staleTime: 0,
    queryFn: async () => {
      const read = userWorkspaces.map(async ({ id, name, role }): Promise<UsoDeWorkspace> => {
        const reply = await getStorageUsage(id, getToken());
        const { totalBytes = 0, totalFiles = 0, byType = {}, biggest = [] } = reply.data ?? reply;
        return { id, name: name || id, role, totalBytes, totalFiles, byType, biggest };
      });
      const answers = await Promise.allSettled(read);
      const usos = answers.flatMap((one) => (one.status === 'fulfilled' ? [one.value] : []));
      if (usos.length === 0) await Promise.all(read);
      return usos;
    },
  });
  if (isError) {
    return <NoSePudoLeer texto={traducir('No se pudo cargar.')} onReintentar={refetch} />;
  }
  if (isPending) return <Spinner />;

  const uso = resumenDelUso(data);
  async function eliminar(file: ArchivoPesado) {
    await deleteDocumentFile(file.id, file.workspaceId, getToken());
    await showInReading<UsoDeWorkspace[]>(client, KEY, (usos = []) => sinArchivo(usos, file));
    void client.invalidateQueries({ queryKey: KEY });
    setPorEliminar(null);
  }
  return (
    <>
      <dl className={styles.summary}>
        <div>
          <dt>{traducir('Almacenamiento usado')}</dt>
          <dd>{formatearTamano(uso.usedBytes)}</dd>
        </div>
        <div>
          <dt>{traducir('Archivos')}</dt>
          <dd>{uso.files.toLocaleString()}</dd>
        </div>
      </dl>
      {uso.workspaces.length > 1 && (
        <PorWorkspace usos={uso.workspaces} total={uso.bytes} actual={selectedWorkspaceId} />
      )}
      {uso.types.length > 0 && <PorTipo types={uso.types} />}
      {uso.biggest.length > 0 && (
        <ArchivosPesados files={uso.biggest} onEliminar={setPorEliminar} />
      )}
      <ConfirmarAccionModal
        isOpen={porEliminar !== null}
        title={traducir('¿Eliminar archivo?')}
        message={traducir('Se eliminará permanentemente para liberar espacio.')}
        itemName={porEliminar?.name}
        onConfirm={() => porEliminar && eliminar(porEliminar)}
        onCancel={() => setPorEliminar(null)}
      />
    </>
  );
}
