import { Download } from 'lucide-react';
import type { ReactNode } from 'react';
import { traducir } from '../../../i18n';
import type { DocumentFile } from '../../../records/document';
import { IconButton } from '../../../ui/Button';
import { useStoredFiles } from '../useStoredFiles';
import styles from './tools.module.css';

export interface Shown {
  file: DocumentFile;
  /** The one that is open. What others share lies in theirs. */
  workspaceId: string;
}

/** What floats over a file's upper right corner. */
export function ViewerTools({ children, ...shown }: Shown & { children?: ReactNode }) {
  return (
    <div className={styles.floating}>
      {children}
      <DownloadButton {...shown} />
    </div>
  );
}

export function DownloadButton({ file, workspaceId }: Shown) {
  const { download } = useStoredFiles(workspaceId);
  return (
    <IconButton label={traducir('Descargar')} size="sm" onClick={() => void download(file)}>
      <Download size={15} />
    </IconButton>
  );
}
