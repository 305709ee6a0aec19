import { X } from 'lucide-react';
import { useId } from 'react';
import { traducir } from '../../i18n';
import { IconButton } from '../../ui/Button';
import { DialogFrame } from '../../ui/DialogFrame';
import { FormularioDeReporte } from './FormularioDeReporte';
import { ReciboDeReporte } from './ReciboDeReporte';
import styles from './ReporteDeBug.module.css';
import { useReporte } from './useReporte';

interface ReporteDeBugProps {
  open: boolean;
  onClose: () => void;
}

/** Where a person reports a problem, proposes an idea or asks something. */
export function ReporteDeBug({ open, onClose }: ReporteDeBugProps) {
  return open ? <Dialogo onClose={onClose} /> : null;
}

function Dialogo(props: { onClose: () => void }) {
  const reporte = useReporte();
  const onClose = () => {
    reporte.olvidar();
    props.onClose();
  };
  const titleId = useId();
  return (
    <DialogFrame
      labelledBy={titleId}
      className={styles.dialog}
      unsaved={reporte.sinEnviar}
      onClose={onClose}
    >
      <header className={styles.head}>
        <h2 id={titleId}>{traducir('Reportar un bug')}</h2>
        <IconButton label={traducir('Cerrar')} size="sm" onClick={onClose}>
          <X size={16} aria-hidden="true" />
        </IconButton>
      </header>
      <div className={styles.body}>
        {reporte.recibo ? (
          <ReciboDeReporte recibo={reporte.recibo} onOtro={reporte.empezarOtro} />
        ) : (
          <FormularioDeReporte reporte={reporte} />
        )}
      </div>
    </DialogFrame>
  );
}
