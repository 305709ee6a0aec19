import { History, X } from 'lucide-react';
import { useId } from 'react';
import { traducir } from '../../i18n';
import { IconButton } from '../../ui/Button';
import { DialogFrame } from '../../ui/DialogFrame';
import { DialogHeader } from '../../ui/kit/dialogs/DialogHeader';
import { HistorialDeTareas } from './HistorialDeTareas';
import styles from './HistorialDeTareas.module.css';

interface HistorialDeTareasModalProps {
  workspaceId: string;
  onReactivada: () => void;
  onClose: () => void;
}

export function HistorialDeTareasModal({ onClose, ...history }: HistorialDeTareasModalProps) {
  const titleId = useId();
  return (
    <DialogFrame labelledBy={titleId} className={styles.dialog} onClose={onClose}>
      <div className={styles.head}>
        <DialogHeader
          titleId={titleId}
          Icono={History}
          title={traducir('Historial de tareas')}
          subtitle={traducir(
            'Completadas, canceladas, definiciones y milestones · reactivá lo que necesites',
          )}
        />
        <IconButton size="sm" label={traducir('Cerrar')} onClick={onClose}>
          <X size={16} />
        </IconButton>
      </div>
      <HistorialDeTareas {...history} />
    </DialogFrame>
  );
}
