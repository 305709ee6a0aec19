import { AudioLines, FilePlus2, Shapes, Upload } from 'lucide-react';
import { signAssetUrl } from '../../../backend/assets';
import { useAuth } from '../../../backend/session';
import { useWorkspace } from '../../../backend/workspace';
import { traducir } from '../../../i18n';
import { useDownloadArtifact } from '../../../items/artifact';
import { toDocumentEntry } from '../../../items/making/toDocumentEntry';
import { documentMenuItems } from '../../../items/menu';
import { useArchivar } from '../../../items/move/useArchivar';
import type { EntidadElegida, useElegirDestino } from '../../../items/move/useElegirDestino';
import { useStoredFiles } from '../../../items/storedFile/useStoredFiles';
import { copyWhenKnown } from '../../../platform/duringPress';
import { puede } from '../../../records/roles';
import { type AccionDeMenu, type Ancla, cambioOptimista } from '../../../ui/kit';
import { useDocsActions, useDocsHost, useDocsTree } from '../../contexts';
import { useShowItem } from '../../tabs/useShowItem';
import { conceptOfItem, itemOf, parentOfItem, type TreeItem } from '../rows';

type Row = Exclude<TreeItem, { type: 'recap' }>;

const NAME_SHOWN = 18;

/** The entries of the menu of a document, a canvas or a file. What the person may not do isn't offered. */
export function useItemEntries(choose: ReturnType<typeof useElegirDestino>['abrir']) {
  const { workspaceId, canWrite } = useDocsHost();
  const { userWorkspaces } = useWorkspace();
  const { treeClip } = useDocsTree();
  const actions = useDocsActions();
  const { getToken } = useAuth();
  const { archivar } = useArchivar();
  const files = useStoredFiles(workspaceId);
  const downloadArtifact = useDownloadArtifact(workspaceId);
  const show = useShowItem();

  const associate = (row: Row) => (entidad: EntidadElegida) =>
    cambioOptimista({
      error: traducir('No se pudo mover.'),
      guardar: () => archivar({ ...conceptOfItem(row), workspace_id: workspaceId }, entidad),
    });

  const copy = (row: Row, isPastable: boolean) => {
    if (isPastable) actions.copy(itemOf(row));
    if (row.type !== 'file') return;
    // A browser that refuses leaves the copy in the tree.
    copyWhenKnown(signAssetUrl(row.record.file_url, workspaceId, getToken)).catch(() => {});
  };

  /** Into a document; what others share has its order from them. */
  const making = (parent: number): AccionDeMenu[] => [
    {
      label: traducir('Documento'),
      Icono: FilePlus2,
      onClick: () => void actions.create('document', parent),
    },
    { label: 'Recap', Icono: AudioLines, onClick: () => actions.record(parent) },
    { label: 'Canvas', Icono: Shapes, onClick: () => void actions.create('canvas', parent) },
    {
      label: traducir('Desde archivo'),
      Icono: Upload,
      onClick: () => actions.show({ what: 'files', parent }),
    },
  ];

  return (row: Row, ancla: Ancla) => {
    const item = itemOf(row);
    const isShared = row.record.workspace_id !== workspaceId;
    const isOwn = canWrite && !isShared;
    // Nothing makes a second one of the others.
    const isCopied = row.type !== 'clip' && row.type !== 'artifact';
    const parent = parentOfItem(row);
    const document = row.type === 'document' ? row.record : null;
    // Of what others share, a document alone can be made anew here.
    const isPastable = isCopied && canWrite && (!isShared || document !== null);
    return documentMenuItems({
      on: {
        abrir: () => show(item, 'place'),
        // Whoever can put it nowhere still takes the address of a file along.
        ...((isPastable || row.type === 'file') && { copiar: () => copy(row, isPastable) }),
        ...(row.type === 'file' && { descargar: () => files.download(row.record) }),
        ...(row.type === 'artifact' && { descargar: () => downloadArtifact(row.record) }),
        ...(isOwn && {
          moverAEntidad: associate(row),
          ...(isCopied && { duplicar: () => actions.copyInto(item, parent) }),
          eliminar: () => actions.show({ what: 'remove', items: [item] }),
        }),
        ...(isOwn &&
          document && {
            renombrar: () => actions.startNodeRename(document.id),
            pegar: () => treeClip && actions.copyInto(treeClip, document.id),
          }),
        ...((isOwn || document?.is_shared_root) && {
          moverACarpeta: () => actions.show({ what: 'move', item, parent }),
        }),
        ...(document &&
          (isOwn || document.is_shared_root) && {
            moverAWorkspace: ({ id }) => actions.moveToWorkspace(document, id),
          }),
      },
      elegirEntidad: ({ yaEn, alElegir }) =>
        choose({ ancla, titulo: item.name ?? null, yaEn, alElegir }),
      // Readers accept there what others share with them.
      workspaces: userWorkspaces.filter(({ role }) => isShared || puede(role, 'write')),
      workspaceActual: workspaceId,
      ...(isShared && { etiquetaWorkspace: traducir('Aceptar en workspace') }),
      ...(row.type === 'file' && { etiquetaCopiar: traducir('Copiar (link al portapapeles)') }),
      ...(isOwn && document && { crearNuevo: making(document.id) }),
      ...(isOwn &&
        row.type === 'file' && {
          convertir: toDocumentEntry(row.record, actions.convertStoredFile),
        }),
      ...(treeClip && {
        etiquetaPegar: traducir('Pegar «{{nombre}}» como hijo', {
          nombre: (treeClip.name ?? '').slice(0, NAME_SHOWN),
        }),
      }),
      puedePegar: treeClip !== null,
    });
  };
}
