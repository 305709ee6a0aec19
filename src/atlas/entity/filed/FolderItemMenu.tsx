import { asociarConceptoAEntidad } from '../../../backend/calls/atlasEntity';
import { useAuth } from '../../../backend/session';
import { traducir } from '../../../i18n';
import { documentMenuItems } from '../../../items/menu';
import { useElegirDestino } from '../../../items/move/useElegirDestino';
import { type Ancla, cambioOptimista, MenuDeOpciones } from '../../../ui/kit';
import { useAtlasHost } from '../../contexts';
import { FOLDER_KIND_TO_ITEM, type KindedItem } from '../folder';

interface FolderItemMenuProps {
  menu: { ancla: Ancla; item: KindedItem } | null;
  onAbrir: (item: KindedItem) => void;
  onCerrar: () => void;
}

/** What can be done with something in the folder of an entity. */
export function FolderItemMenu({ menu, onAbrir, onCerrar }: FolderItemMenuProps) {
  const { workspaceId, canWrite } = useAtlasHost();
  const { getToken } = useAuth();
  const { abrir: elegir, elemento } = useElegirDestino(workspaceId);

  function acciones({ ancla, item }: NonNullable<typeof menu>) {
    const { tipo, id, nombre } = item;
    const concepto = { tipo: FOLDER_KIND_TO_ITEM[tipo], id, workspace_id: workspaceId };
    return documentMenuItems({
      on: {
        abrir: () => onAbrir(item),
        ...(canWrite && {
          moverAEntidad: (entidad) =>
            cambioOptimista({
              guardar: () => asociarConceptoAEntidad({ concepto, entidad, token: getToken() }),
              error: traducir('No se pudo mover.'),
            }),
        }),
      },
      elegirEntidad: (pedido) => elegir({ ...pedido, ancla, titulo: nombre }),
    });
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
