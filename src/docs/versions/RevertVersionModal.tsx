import { previewHtml } from '../../editor/stored/preview';
import { traducir } from '../../i18n';
import { DialogoDeConfirmacion } from '../../ui/kit';
import { SafeHtml } from '../../ui/SafeHtml';
import styles from './RevertVersionModal.module.css';
import { momentOf, type SavedVersion } from './savedVersions';

interface RevertVersionModalProps {
  version: SavedVersion;
  onConfirm: () => Promise<void>;
  onClose: () => void;
}

/** Shows an earlier text before it takes the place of the present one. */
export function RevertVersionModal({ version, onConfirm, onClose }: RevertVersionModalProps) {
  const html = previewHtml(version.content);
  return (
    <DialogoDeConfirmacion
      isOpen
      tone="info"
      title={traducir('Revertir a versión guardada')}
      message={`${version.slot} — ${momentOf(version.saved_at)}`}
      confirmLabel={traducir('Revertir')}
      onCancel={onClose}
      onConfirm={onConfirm}
    >
      <p className={styles.label}>{traducir('Contenido a restaurar')}</p>
      <div className={styles.preview}>
        {html ? <SafeHtml html={html} /> : <em>{traducir('Sin contenido')}</em>}
      </div>
    </DialogoDeConfirmacion>
  );
}
