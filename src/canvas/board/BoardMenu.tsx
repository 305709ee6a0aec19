/*
 * Builds the main menu of a board: export, unlocking and the library's own entries. Unlocking and
 * clearing appear just for someone who can edit. Both actions of its own work through the board
 * they are given and report back with its `notify`.
 */
import { Download, LockOpen } from 'lucide-react';
import { traducir } from '../../i18n';
import { downloadBlob } from '../../ui/downloadBlob';
import { unlockAll } from '../controls/changing';
import type { Board } from './context';
import { MainMenu, serializeAsJSON } from './library';
import { useNames } from './useNames';

/** What is done with a whole board. */
export function BoardMenu({ board }: { board: Board | null }) {
  useNames(board);
  return (
    <MainMenu>
      <MainMenu.Item icon={<Download size={16} />} onSelect={() => board && exportSceneFile(board)}>
        {traducir('Exportar .excalidraw')}
      </MainMenu.Item>
      {board?.canEdit && (
        <MainMenu.Item icon={<LockOpen size={16} />} onSelect={() => unlockAllElements(board)}>
          {traducir('Desbloquear todo')}
        </MainMenu.Item>
      )}
      <MainMenu.DefaultItems.SaveAsImage />
      <MainMenu.DefaultItems.Help />
      {board?.canEdit && <MainMenu.DefaultItems.ClearCanvas />}
      <MainMenu.DefaultItems.ChangeCanvasBackground />
    </MainMenu>
  );
}

async function exportSceneFile({ api, notify, pictures }: Board) {
  try {
    if (pictures.underWay) notify('ok', traducir('Faltan imágenes: se exporta apenas estén.'));
    // The scene is read only after this wait, so the file includes pictures that arrived
    // meanwhile.
    await pictures.underWay;
    const scene = serializeAsJSON(
      ...([api.getSceneElements(), api.getAppState(), api.getFiles(), 'local'] as const),
    );
    const file = new Blob([scene], { type: 'application/json' });
    downloadBlob(file, `${api.getName()}.excalidraw`);
  } catch (error) {
    console.error('[canvas export]', error);
    notify('err', traducir('No se pudo exportar el canvas.'));
  }
}

function unlockAllElements({ api, change, notify }: Board) {
  // Looks at present elements alone, so a locked one that was deleted doesn't count.
  if (!api.getSceneElements().some(({ locked }) => locked)) {
    return notify('ok', traducir('No hay nada bloqueado.'));
  }
  // The change is given the deleted elements too, so the new list doesn't leave them out.
  change({ elements: unlockAll(api.getSceneElementsIncludingDeleted()) });
  notify('ok', traducir('Se desbloqueó todo.'));
}
