import { Trash2, X } from 'lucide-react';
import { traducir } from '../i18n';
import { Button, IconButton } from '../ui/Button';
import styles from './ChosenBar.module.css';

interface ChosenBarProps {
  /** How many there are of what. */
  texto: string;
  onCancel: () => void;
  onRemove: () => void;
}

/** What can be done with several items of a list that were chosen together. As high as what it stands in for. */
export const ChosenBar = ({ texto, onCancel, onRemove }: ChosenBarProps) => (
  <div className={styles.chosen} role="status">
    <span>{texto}</span>
    <IconButton label={traducir('Cancelar')} size="sm" onClick={onCancel}>
      <X size={13} />
    </IconButton>
    <Button size="sm" variant="danger" icon={<Trash2 size={13} />} onClick={onRemove}>
      {traducir('Eliminar')}
    </Button>
  </div>
);
