import { traducir } from '../../i18n';
import { DialogoDeConfirmacion } from '../../ui/kit';
import { useDocsActions } from '../contexts';

interface LooseFilesDialogProps {
  files: readonly File[];
  /** Those of them that would lie in no document. */
  loose: readonly File[];
  onClose: () => void;
}

/** Files that lie in no document don't show in the tree. */
export function LooseFilesDialog({ files, loose, onClose }: LooseFilesDialogProps) {
  const { upload } = useDocsActions();
  return (
    <DialogoDeConfirmacion
      isOpen
      tone="warning"
      title={traducir('Fuera de todo documento')}
      message={
        loose.length === 1
          ? traducir(
              'Este archivo no va a quedar dentro de ningún documento. Se guarda suelto en el storage del workspace, y lo vas a encontrar en Files → “Sin carpeta”.',
            )
          : traducir(
              'Estos archivos no van a quedar dentro de ningún documento. Se guardan sueltos en el storage del workspace, y los vas a encontrar en Files → “Sin carpeta”.',
            )
      }
      items={loose.map(({ name }) => name)}
      confirmLabel={traducir('Subir igual')}
      onCancel={onClose}
      onConfirm={() => {
        onClose();
        void upload(files, null, { draws: true });
      }}
    />
  );
}
