/*
 * Turns the item whose menu is open into the list of actions that the person may take. Recaps go
 * to their own menu and the other types share a general one, but both start from the same common
 * actions. Actions that need another dialog replace the overlay through the context, while moving
 * to another entity uses a chooser held here. Download and link copying belong to files and need
 * no write permission.
 */
import { traducir } from '../../i18n';
import { toDocumentEntry } from '../../items/making/toDocumentEntry';
import { documentMenuItems, RecapMenu } from '../../items/menu';
import { useArchivar } from '../../items/move/useArchivar';
import { type EntidadElegida, useElegirDestino } from '../../items/move/useElegirDestino';
import { CONCEPT_KIND_OF } from '../../items/references';
import { useStoredFiles } from '../../items/storedFile/useStoredFiles';
import { copyWhenKnown } from '../../platform/duringPress';
import { avisar, cambioOptimista, MenuDeOpciones, mostrarError } from '../../ui/kit';
import { type At, useFilesActions, useFilesHost } from '../contexts';
import { type FilesItem, keyOf, nameOf } from '../items/items';
import { afterwards } from './FolderMenu';

interface FilesItemMenuProps {
  menu: { item: FilesItem; at: At } | null;
}

/** What can be done with an item. What the person may not do isn't offered. */
export function FilesItemMenu({ menu }: FilesItemMenuProps) {
  const { workspaceId, canWrite } = useFilesHost();
  const actions = useFilesActions();
  // The chooser's element is drawn beside the menus and not inside them, so it outlives the menu
  // that opened it.
  const { abrir: elegir, elemento } = useElegirDestino(workspaceId);
  const files = useStoredFiles(workspaceId);
  const { archivar } = useArchivar();
  const close = () => actions.show(null);

  // Takes the item first and the chosen entity later: the menu gets a function that already knows
  // what is to be moved.
  const fileUnder = (item: FilesItem) => (entidad: EntidadElegida) => {
    const { type, record } = item;
    // The record's own workspace wins; the open one fills in where the record has none.
    const concepto = {
      tipo: CONCEPT_KIND_OF[type],
      id: record.id,
      workspace_id: record.workspace_id || workspaceId,
      titulo: nameOf(item),
    };
    // Both the saving and the message for its failure are handed over, so nothing is caught here.
    return cambioOptimista({
      guardar: () => archivar(concepto, entidad),
      error: traducir('No se pudo mover.'),
    });
  };

  /** The address works for an hour. */
  const copyLink = async (item: FilesItem<'file'>) => {
    try {
      // A missing address becomes a rejection, so it ends in the same message as a failed request
      // instead of copying an empty value.
      const address = files.addressOf(item.record).then((known) => {
        if (!known) throw new Error('No address');
        return known;
      });
      // The promise is passed on without waiting for it, so that copying begins during the press.
      // Browsers may refuse a clipboard write that comes long after the person's gesture.
      await copyWhenKnown(address);
      avisar(traducir('Link copiado'));
    } catch (error) {
      console.error('[files] link:', error);
      mostrarError(traducir('No se pudo copiar el link.'));
    }
  };

  // Spreading false adds nothing, so without write permission only the opening remains.
  const common = (item: FilesItem) => ({
    abrir: () => afterwards(() => actions.open(item)),
    ...(canWrite && {
      // Each of these sets a new overlay, which has to come after the menu's own closing or that
      // would clear it.
      moverACarpeta: () => afterwards(() => actions.show({ what: 'move', item })),
      eliminar: () => afterwards(() => actions.show({ what: 'remove', items: [item] })),
    }),
  });

  const entries = ({ item, at }: NonNullable<typeof menu>) =>
    documentMenuItems({
      on: {
        ...common(item),
        ...(item.type === 'file' && {
          descargar: () => files.download(item.record),
          copiar: () => copyLink(item),
        }),
        ...(canWrite && { moverAEntidad: fileUnder(item) }),
        ...(canWrite &&
          (item.type === 'document' || item.type === 'canvas' || item.type === 'file') && {
            // Renaming opens no dialog: the key marks which card turns into a field.
            renombrar: () => actions.startRename(keyOf(item)),
          }),
        ...(canWrite &&
          item.type === 'canvas' && {
            duplicar: () => actions.duplicateCanvas(item.record.id),
          }),
      },
      // The chooser is anchored where the menu stood, and an entry that names no current places
      // counts as being in none.
      elegirEntidad: ({ yaEn = [], alElegir }) =>
        elegir({ ancla: at, titulo: nameOf(item), yaEn, alElegir }),
      etiquetaCopiar: traducir('Copiar link'),
      ...(canWrite &&
        item.type === 'file' && {
          convertir: toDocumentEntry(item.record, actions.convertStoredFile),
        }),
    });

  // At most one of the two menus has something to show: a recap silences the general one, and any
  // other type leaves the recap menu with null.
  const recap = menu?.item.type === 'recap' ? menu.item : null;
  return (
    <>
      {menu && !recap && (
        <MenuDeOpciones
          ancla={menu.at}
          forma="lista"
          etiqueta={traducir('Opciones')}
          acciones={entries(menu)}
          onCerrar={close}
        />
      )}
      <RecapMenu
        menu={menu && recap && { ancla: menu.at, recap: recap.record }}
        workspaceId={workspaceId}
        onCerrar={close}
        on={
          recap
            ? {
                ...common(recap),
                ...(canWrite && { renombrar: () => actions.startRename(keyOf(recap)) }),
              }
            : {}
        }
      />
      {elemento}
    </>
  );
}
