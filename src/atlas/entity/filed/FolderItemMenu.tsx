/*
 * Shows the options of one folder item and the picker for moving it to another entity. The parent
 * owns `menu`, and null means that no options are open. Moving and untagging both go through
 * useArchivar with the same concept built from the item. The picker's element is rendered outside
 * the condition on `menu`, so closing the options doesn't take the picker away with them.
 */
import { traducir } from '../../../i18n';
import { documentMenuItems } from '../../../items/menu';
import { useArchivar } from '../../../items/move/useArchivar';
import { useElegirDestino } from '../../../items/move/useElegirDestino';
import type { KnowledgeEntity } from '../../../records/entity';
import { type Ancla, cambioOptimista, MenuDeOpciones } from '../../../ui/kit';
import { useAtlasHost } from '../../contexts';
import { FOLDER_KIND_TO_ITEM, type KindedItem } from '../folder';
import { quitarDe } from './quitarDe';

interface FolderItemMenuProps {
  entity: KnowledgeEntity;
  menu: { ancla: Ancla; item: KindedItem } | null;
  onAbrir: (item: KindedItem) => void;
  onCerrar: () => void;
}

/** What can be done with something in the folder of an entity. */
export function FolderItemMenu({ entity, menu, onAbrir, onCerrar }: FolderItemMenuProps) {
  const { workspaceId, canWrite } = useAtlasHost();
  const { archivar, quitar } = useArchivar();
  const own = { id: entity.id, nombre: entity.canonical_name };
  const { abrir: elegir, elemento } = useElegirDestino(workspaceId);

  function acciones({ ancla, item }: NonNullable<typeof menu>) {
    const { tipo, id, nombre } = item;
    const concepto = {
      tipo: FOLDER_KIND_TO_ITEM[tipo],
      id,
      workspace_id: workspaceId,
      titulo: nombre,
    };
    // Spreading `false` adds nothing, so someone who can't write gets no moverAEntidad handler,
    // just abrir.
    const entries = documentMenuItems({
      on: {
        abrir: () => onAbrir(item),
        ...(canWrite && {
          moverAEntidad: (entidad) =>
            cambioOptimista({
              // What only lies in the folder of that name stays there.
              guardar: () => archivar(concepto, entidad, item.etiquetado ? own : null),
              error: traducir('No se pudo mover.'),
            }),
        }),
      },
      // The picker opens at the anchor the options had, and is told that the item is already in
      // this entity.
      elegirEntidad: (pedido) => elegir({ ...pedido, ancla, titulo: nombre, yaEn: [entity.id] }),
    });
    // An item with etiquetado false lies here without the tag, so there is nothing to take off and
    // the entry is left out.
    const isOff = canWrite && item.etiquetado;
    return [...entries, isOff ? quitarDe(own.nombre, () => quitar(concepto, own)) : null];
  }
  return (
    <>
      {menu && (
        <MenuDeOpciones
          forma="lista"
          ancla={menu.ancla}
          etiqueta={traducir('Opciones')}
          acciones={acciones(menu)}
          onCerrar={onCerrar}
        />
      )}
      {elemento}
    </>
  );
}
