import { useMutation } from '@tanstack/react-query';
import { enviarInformeVosAhora } from '../../backend/calls/reports';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { DIAS_DEL_INFORME_VOS } from '../../records/notificationPrefs';
import { Button } from '../../ui/Button';
import { textoDeError } from '../../ui/textoDeError';
import styles from './AjustesDeAvisos.module.css';

interface InformeVosPorMailProps {
  dias: number;
  onDias: (dias: number) => void;
}

/** How often the report about oneself comes, and the one for today. */
export function InformeVosPorMail({ dias, onDias }: InformeVosPorMailProps) {
  const { getToken } = useAuth();
  const { mutate, isPending, data, error } = useMutation({
    mutationFn: () => enviarInformeVosAhora(getToken()),
  });
  const notBuilt = traducir('No se pudo armar.');
  const failure = error
    ? textoDeError(error, notBuilt)
    : data && !data.ok && (data.motivo || notBuilt);
  return (
    <>
      <div className={styles.cadence}>
        <span id="cadencia-del-informe">{traducir('Cada')}</span>
        <fieldset aria-labelledby="cadencia-del-informe">
          {DIAS_DEL_INFORME_VOS.map((n) => (
            <button key={n} type="button" aria-pressed={n === dias} onClick={() => onDias(n)}>
              {traducir('{{n}} días', { n })}
            </button>
          ))}
        </fieldset>
        <Button size="sm" disabled={isPending} onClick={() => mutate()}>
          {isPending ? traducir('Armando… (tarda un minuto)') : traducir('Mandámelo ahora')}
        </Button>
      </div>
      {data?.ok && (
        <p role="status" className={styles.success}>
          {traducir('Listo, te llegó a {{mail}}.', { mail: data.enviado_a || traducir('tu mail') })}
        </p>
      )}
      {failure && (
        <p role="alert" className={styles.error}>
          {failure}
        </p>
      )}
    </>
  );
}
