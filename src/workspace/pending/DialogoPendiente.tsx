import { useId } from 'react';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { DialogFrame } from '../../ui/DialogFrame';
import styles from './DialogoPendiente.module.css';

interface DialogoPendienteProps {
  nombre: string;
  onClose: () => void;
}

/** Stands where this version has no dialog yet, and says so. */
export function DialogoPendiente({ nombre, onClose }: DialogoPendienteProps) {
  const titleId = useId();
  return (
    <DialogFrame labelledBy={titleId} onClose={onClose} className={styles.dialog}>
      <h2 id={titleId}>{nombre}</h2>
      <p>{traducir('Esto todavía no está en esta versión.')}</p>
      <Button variant="primary" data-foco="" onClick={onClose}>
        {traducir('Entendido')}
      </Button>
    </DialogFrame>
  );
}
