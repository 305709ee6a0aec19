import { X } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../i18n';
import { Button, IconButton } from '../../ui/Button';
import { bottomNotice } from '../../ui/bottomNotices';
import { LAYERS } from '../../ui/layers';
import styles from './UpdateToast.module.css';

interface UpdateToastProps {
  /** Answers false when the person declines; otherwise the page goes away. */
  onUpdate: () => Promise<boolean>;
  onHide: () => void;
}

export function UpdateToast({ onUpdate, onHide }: UpdateToastProps) {
  const [updating, setUpdating] = useState(false);

  const update = async () => {
    setUpdating(true);
    if (!(await onUpdate())) setUpdating(false);
  };

  return (
    <div
      ref={bottomNotice}
      className={styles.toast}
      role="status"
      style={{ zIndex: LAYERS.updateToast }}
    >
      <i className={styles.dot} />
      <span className={styles.text}>{traducir('Nueva versión disponible')}</span>
      <Button variant="primary" size="sm" disabled={updating} onClick={() => void update()}>
        {updating ? traducir('Actualizando…') : traducir('Actualizar')}
      </Button>
      <IconButton
        size="sm"
        label={traducir('Ocultar el aviso')}
        title={traducir('Ocultar por un rato. Sólo se actualiza si apretás Actualizar.')}
        onClick={onHide}
      >
        <X size={14} aria-hidden="true" />
      </IconButton>
    </div>
  );
}
