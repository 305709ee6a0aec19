import { CircleCheck, ExternalLink, TriangleAlert } from 'lucide-react';
import { traducir } from '../../i18n';
import { direccionSegura } from '../../platform/safeAddress';
import { Button } from '../../ui/Button';
import { textoDeFallo } from '../../ui/textoDeError';
import styles from './ReporteDeBug.module.css';
import type { Recibo } from './reporte';

interface ReciboDeReporteProps {
  recibo: Recibo;
  onOtro: () => void;
}

export function ReciboDeReporte({ recibo: { jira, warning }, onOtro }: ReciboDeReporteProps) {
  const ticket = jira?.key;
  const isSent = Boolean(ticket) || (jira === null && !warning);
  return (
    <div className={styles.receipt} role="status" data-sent={isSent}>
      {isSent ? <CircleCheck size={36} /> : <TriangleAlert size={36} />}
      <h3>{isSent ? traducir('Reporte enviado') : traducir('Reporte guardado')}</h3>
      <p>
        {isSent
          ? traducir('Lo tenemos con todo el contexto técnico de tu sesión. Vamos a mirarlo.')
          : textoDeFallo(
              warning ?? '',
              traducir(
                'Quedó guardado y lo vamos a ver, aunque no se pudo crear el ticket automáticamente. No hace falta que lo mandes de nuevo.',
              ),
            )}
      </p>
      {ticket && (
        <a
          href={direccionSegura(jira.url) ?? undefined}
          target="_blank"
          rel="noopener noreferrer"
          className={styles.ticket}
        >
          {ticket}
          <ExternalLink size={13} aria-hidden="true" />
        </a>
      )}
      <Button data-foco="" onClick={onOtro}>
        {traducir('Reportar otra cosa')}
      </Button>
    </div>
  );
}
