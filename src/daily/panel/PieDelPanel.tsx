import { CalendarCheck, RotateCcw, X } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../i18n';
import { readText, writeText } from '../../platform/storage';
import { Button, IconButton } from '../../ui/Button';
import { bottomFoot } from '../../ui/bottomNotices';
import { useCierre } from '../day/extensions';
import { useDailyScreen } from '../screen/context';
import styles from './PieDelPanel.module.css';

interface PieDelPanelProps {
  date: string;
  isClosed: boolean;
  isBlank: boolean;
}

/** Closes the day that the panel is about, or opens it again. */
export function PieDelPanel({ date, isClosed, isBlank }: PieDelPanelProps) {
  const { isReadOnly } = useDailyScreen();
  const cierre = useCierre();
  if (isReadOnly || !cierre) return null;
  if (isClosed) {
    return (
      <footer ref={bottomFoot} className={styles.foot}>
        <Button
          block
          variant="danger"
          icon={<RotateCcw size={14} />}
          onClick={() => cierre.reabrirDia(date)}
        >
          {traducir('Reabrir día')}
        </Button>
        <p className={styles.legend}>{traducir('Día cerrado — hacé foco en él para reabrirlo')}</p>
      </footer>
    );
  }
  return (
    <footer ref={bottomFoot} className={styles.foot}>
      {!isBlank && <Leyenda />}
      <Button
        block
        className={styles.close}
        icon={<CalendarCheck size={14} />}
        disabled={isBlank}
        title={isBlank ? traducir('Escribí algo para poder cerrar el día') : undefined}
        onClick={() => cierre.cerrarDia(date)}
      >
        {traducir('Cerrar día')}
      </Button>
    </footer>
  );
}

const LEYENDA = 'qv_closeday_legend';

function Leyenda() {
  const [isShown, setShown] = useState(() => readText(LEYENDA) !== '1');
  if (!isShown) return null;
  return (
    <p className={styles.legend}>
      <span>
        {traducir('Al')} <strong className={styles.act}>{traducir('cerrar el día')}</strong>{' '}
        {traducir('se pasan las tareas detectadas a')} <strong>{traducir('Tareas')}</strong>
        {traducir(', se guarda el resumen y el día queda archivado (podés reabrirlo después).')}
      </span>
      <IconButton
        size="sm"
        label={traducir('No mostrar más')}
        onClick={() => {
          writeText(LEYENDA, '1');
          setShown(false);
        }}
      >
        <X size={12} />
      </IconButton>
    </p>
  );
}
