import { traducir } from '../../../i18n';
import { RecapMenu } from '../../../items/menu';
import { useElegirDestino } from '../../../items/move/useElegirDestino';
import { type Ancla, MenuDeOpciones } from '../../../ui/kit';
import { useDocsActions, useDocsHost } from '../../contexts';
import { useShowItem } from '../../tabs/useShowItem';
import { itemOf, type TreeItem } from '../rows';
import { useItemEntries } from './useItemEntries';

export interface TreeCtx {
  row: TreeItem;
  ancla: Ancla;
}

interface DocsItemContextMenuProps {
  menu: TreeCtx | null;
  onClose: () => void;
}

/** What can be done with an item of the tree. */
export function DocsItemContextMenu({ menu, onClose }: DocsItemContextMenuProps) {
  const { workspaceId } = useDocsHost();
  const { abrir: choose, elemento } = useElegirDestino(workspaceId);
  const entriesOf = useItemEntries(choose);
  return (
    <>
      <MenuOfRecap menu={menu} onClose={onClose} />
      {menu && menu.row.type !== 'recap' && (
        <MenuDeOpciones
          forma="lista"
          ancla={menu.ancla}
          etiqueta={traducir('Opciones')}
          acciones={entriesOf(menu.row, menu.ancla)}
          onCerrar={onClose}
        />
      )}
      {elemento}
    </>
  );
}

const NO_MOVES = { moverAEntidad: undefined, moverACarpeta: undefined, moverAWorkspace: undefined };

/** The menu that recaps have everywhere. It stays for the dialogs that it opens. */
function MenuOfRecap({ menu, onClose }: DocsItemContextMenuProps) {
  const { canWrite } = useDocsHost();
  const { copy, show } = useDocsActions();
  const showItem = useShowItem();
  const row = menu?.row.type === 'recap' ? menu.row : null;
  const item = row && itemOf(row);
  const isOwn = canWrite && !row?.record.shared;
  return (
    <RecapMenu
      menu={menu && row && { ancla: menu.ancla, recap: row.record }}
      onCerrar={onClose}
      on={
        item
          ? {
              abrir: () => showItem(item),
              ...(isOwn
                ? {
                    copiar: () => copy(item),
                    eliminar: () => show({ what: 'remove', items: [item] }),
                  }
                : NO_MOVES),
            }
          : undefined
      }
    />
  );
}
