import { Minus, Plus } from 'lucide-react';
import { traducir } from '../../../i18n';
import { IconButton } from '../../../ui/Button';
import styles from './tools.module.css';
import { stepZoom, type Zoom } from './zoom';

export function ZoomControls({ zoom, setZoom }: Zoom) {
  return (
    <>
      <IconButton
        label={traducir('Reducir zoom')}
        size="sm"
        onClick={() => setZoom(stepZoom(zoom, -1))}
      >
        <Minus size={14} />
      </IconButton>
      <button
        type="button"
        className={styles.percent}
        title={traducir('Doble clic para resetear')}
        onDoubleClick={() => setZoom(1)}
      >
        {Math.round(zoom * 100)}%
      </button>
      <IconButton
        label={traducir('Aumentar zoom')}
        size="sm"
        onClick={() => setZoom(stepZoom(zoom, 1))}
      >
        <Plus size={14} />
      </IconButton>
    </>
  );
}
