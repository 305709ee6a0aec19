/*
 * Holds the state of the section and gives its parts the actions that change it. Lists, look and
 * uploads come from their own hooks; they are joined here into one actions object, shared by
 * context with the panel, the items and the overlays. Only one overlay is kept at a time, so
 * showing another replaces it. The handlers read changing values at the moment of the call, which
 * lets the actions keep their identity between renders.
 */
import { useMemo, useRef, useState } from 'react';
import { sendWindowEvent } from '../../backend/windowEvents';
import { usePanelPlegable } from '../../ui/kit';
import { useLatest } from '../../ui/useLatest';
import { useItemChanges } from '../changes/useItemChanges';
import { useUploads } from '../changes/useUploads';
import {
  type FilesActions,
  FilesActionsContext,
  type FilesHost,
  FilesHostContext,
  type FilesOverlay,
} from '../contexts';
import { FolderPanel } from '../folders/FolderPanel';
import { useFilesLists } from '../lists/useFilesLists';
import { FilesOverlays } from '../overlays/FilesOverlays';
import styles from './FilesScreen.module.css';
import { ItemsArea } from './ItemsArea';
import { useFilesLook } from './useFilesLook';

/** Everything that a workspace holds, by its folders. Another workspace has another screen. */
export function FilesScreen({ host }: { host: FilesHost }) {
  const { workspaceId } = host;
  const lists = useFilesLists(workspaceId);
  // It is also told whether the folders were read, since an empty array alone doesn't tell "none"
  // from "not yet".
  const [look, lookActions] = useFilesLook(lists.folders, lists.areFoldersRead);
  const [overlay, show] = useState<FilesOverlay | null>(null);
  const frame = useRef<HTMLDivElement>(null);
  const panel = usePanelPlegable('files-sidebar', frame);
  // Calling now() gives the values of the latest render, so a handler made earlier doesn't act on
  // an old folder or panel.
  const now = useLatest({ folders: lists.folders, host, folder: look.folder, panel });
  const changes = useItemChanges(workspaceId, now);
  const { placeholders, progress, subirArchivos } = useUploads(workspaceId, {
    addDocument: changes.addDocument,
    readFiles: lists.readFiles,
    now,
  });

  // The look actions are spread first, because the look defined below must replace theirs while
  // still calling it. Host, folder and panel aren't dependencies, as they are reached through
  // now().
  const actions = useMemo(
    (): FilesActions => ({
      ...lookActions,
      show,
      rename: changes.rename,
      remove: changes.remove,
      convertStoredFile: changes.convertStoredFile,
      duplicateCanvas: changes.duplicateCanvas,
      // Documents, artifacts and clips open at once. Canvases, recaps and files can be seen in
      // several sections, so the chooser asks first.
      open(item, part) {
        const { type, record } = item;
        if (type === 'document') now().host.onNavigateToDoc(record.id);
        else if (type === 'artifact') now().host.onNavigateToArtifact(record.id);
        else if (type === 'clip') sendWindowEvent('qv:open-clip', { id: record.id });
        else show({ what: 'open', item, ...(part && { part }) });
      },
      look(view) {
        lookActions.look(view);
        const { esAngosto, cerrada, alternar } = now().panel;
        // The call is a toggle, so it needs the check: on a panel that is already folded it would
        // unfold it. A wide frame keeps its panel open.
        if (esAngosto && !cerrada) alternar();
      },
      async createFolder(name, parent) {
        const made = await changes.createFolder(name, parent);
        // The id exists only once the server has answered, so a failed creation marks nothing as
        // newest.
        if (made.ok) lookActions.setNewest(made.resultado.id);
      },
      async move(item, folder) {
        // The target is expanded before the wait, so the tree is already open there while the move
        // is under way. Null is no folder and has nothing to expand.
        if (folder !== null) lookActions.expand(folder);
        await changes.move(item, folder);
      },
      // The default is worked out at each call and applies only to undefined: leaving the folder
      // out means the open one, while an explicit null stays null.
      subirArchivos(files, folder = now().folder) {
        if (files.length > 0) void subirArchivos(files, folder);
      },
    }),
    [lookActions, changes, now, subirArchivos],
  );

  return (
    <FilesHostContext value={host}>
      <FilesActionsContext value={actions}>
        <div ref={frame} className={styles.frame}>
          <FolderPanel look={look} lists={lists} progress={progress} panel={panel} />
          <ItemsArea
            look={look}
            lists={lists}
            placeholders={placeholders}
            hasSearchField={!panel.cerrada}
          />
        </div>
        <FilesOverlays overlay={overlay} folders={lists.folders} />
      </FilesActionsContext>
    </FilesHostContext>
  );
}
