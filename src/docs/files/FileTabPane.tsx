import { Download, ExternalLink, Trash2 } from 'lucide-react';
import { traducir } from '../../i18n';
import { EditableTitleBar, useTitleEditing } from '../../items/header';
import { FileViewer } from '../../items/storedFile/FileViewer';
import { useStoredFiles } from '../../items/storedFile/useStoredFiles';
import type { DocumentFile } from '../../records/document';
import { IconButton } from '../../ui/Button';
import { useDocsActions, useDocsHost, useDocsLists } from '../contexts';
import { DocsBreadcrumbs } from '../document/DocsBreadcrumbs';
import { findFile } from '../lists/changes';
import { isOfEditor } from '../lists/fileBlocks';
import { MissingPane } from '../panes/MissingPane';
import type { DocTab } from '../tabs/rules';

/** A stored file in its tab, as the list has it now. */
export function FileTabPane({ tab }: { tab: DocTab }) {
  const { documents } = useDocsLists();
  const file = findFile(documents, tab.id) ?? tab.file;
  return file ? <OpenFile file={file} /> : <MissingPane tab={tab} />;
}

function OpenFile({ file }: { file: DocumentFile }) {
  const { workspaceId, canWrite } = useDocsHost();
  const { documents } = useDocsLists();
  const { rename, show } = useDocsActions();
  const stored = useStoredFiles(workspaceId);
  const item = { type: 'file', id: file.id, name: file.file_name, file } as const;
  // What stands only in a text has no record to change.
  const canChange = canWrite && !isOfEditor(file) && findFile(documents, file.id) !== undefined;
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
        {...{ file, workspaceId }}
        isRecord={!isOfEditor(file)}
        canChange={canWrite}
      />
    </>
  );
}
