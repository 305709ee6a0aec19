import { Download, ExternalLink, Trash2 } from 'lucide-react';
import { useEffect, useEffectEvent } from 'react';
import { FILES, useRows } from '../../backend/lists';
import { useMayIn } from '../../backend/workspace';
import { traducir } from '../../i18n';
import { findFile } from '../../items/changes';
import { EditableTitleBar, useTitleEditing } from '../../items/header';
import { FileViewer } from '../../items/storedFile/FileViewer';
import { useStoredFiles } from '../../items/storedFile/useStoredFiles';
import type { DocumentFile } from '../../records/document';
import { IconButton } from '../../ui/Button';
import { useDocsActions, useDocsHost, useDocsLists } from '../contexts';
import { DocsBreadcrumbs } from '../document/DocsBreadcrumbs';
import { isOfEditor } from '../lists/fileBlocks';
import { MissingPane } from '../panes/MissingPane';
import { PaneReading } from '../panes/PaneNotice';
import type { DocTab } from '../tabs/rules';

/** A stored file in its tab, as the list has it now. */
export function FileTabPane({ tab }: { tab: DocTab }) {
  const { documents } = useDocsLists();
  const { workspaceId } = useDocsHost();
  const filed = findFile(documents, tab.id);
  // Those that lie in no document stand in a list of their own.
  const { rows, isPending } = useRows(FILES, filed ? null : workspaceId);
  const listed = filed ?? rows.find(({ id }) => String(id) === String(tab.id));
  const file = listed ?? tab.file;
  const { open } = useDocsActions();
  const nameTab = useEffectEvent(() => {
    if (listed && listed.file_name !== tab.name) {
      open({ type: 'file', id: tab.id, name: listed.file_name, file: listed });
    }
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: its tab knows the name only from here.
  useEffect(() => nameTab(), [listed?.file_name]);
  if (!file) return isPending ? <PaneReading /> : <MissingPane tab={tab} />;
  return <OpenFile file={file} isListed={listed !== undefined} />;
}

function OpenFile({ file, isListed }: { file: DocumentFile; isListed: boolean }) {
  const { workspaceId } = useDocsHost();
  // In what others share, files are theirs.
  const canWrite = useMayIn(file.workspace_id || workspaceId, 'write');
  const { rename, show } = useDocsActions();
  const stored = useStoredFiles(workspaceId);
  const item = { type: 'file', id: file.id, name: file.file_name, file } as const;
  // What stands only in a text has no record to change.
  const canChange = canWrite && isListed;
  const title = useTitleEditing(file.file_name, (name) => rename(item, name));
  return (
    <>
      <EditableTitleBar
        {...title}
        title={file.file_name || traducir('Sin título')}
        onTitleFocus={canChange ? title.onTitleFocus : undefined}
        titleHint={traducir('Clic para renombrar')}
        additionalControls={
          <>
            <IconButton
              label={traducir('Abrir en browser')}
              size="sm"
              onClick={() => void stored.openOutside(file)}
            >
              <ExternalLink size={15} />
            </IconButton>
            <IconButton
              label={traducir('Descargar')}
              size="sm"
              onClick={() => void stored.download(file)}
            >
              <Download size={15} />
            </IconButton>
            {canChange && (
              <IconButton
                label={traducir('Eliminar archivo')}
                size="sm"
                onClick={() => show({ what: 'remove', items: [item] })}
              >
                <Trash2 size={15} color="var(--red)" />
              </IconButton>
            )}
          </>
        }
      />
      <DocsBreadcrumbs item={item} parent={file.document_id} canMove={canChange} />
      <FileViewer
        key={file.file_url}
        file={file}
        workspaceId={workspaceId}
        isRecord={!isOfEditor(file)}
        canChange={canWrite}
      />
    </>
  );
}
