import { useAvisosDelSistema } from '../../backend/push';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { IS_NATIVE } from '../../platform/detect';
import { alertasDeEventos, diasDelInforme } from '../../records/notificationPrefs';
import type { NotificationPrefs } from '../../records/profile';
import { NoSePudoLeer } from '../../ui/kit';
import { Spinner } from '../../ui/Spinner';
import styles from './AjustesDeAvisos.module.css';
import { AvisoDeLlamadas } from './AvisoDeLlamadas';
import { AvisoPorDefectoDeEventos } from './AvisoPorDefectoDeEventos';
import { AvisosDelEscritorio } from './AvisosDelEscritorio';
import { FilaConInterruptor } from './FilaConInterruptor';
import { FilaDeAvisos } from './FilaDeAvisos';
import { InformeVosPorMail } from './InformeVosPorMail';
import { flipped, isOn, type Kind, notificationKinds } from './kinds';
import { PermisoDeNotificaciones } from './PermisoDeNotificaciones';
import { useNotificationPrefs } from './useNotificationPrefs';

/** What the person is told of, and whether this device tells it. */
export function AjustesDeAvisos() {
  const { getToken } = useAuth();
  const avisos = useAvisosDelSistema({ getToken });
  const { prefs, isPending, isError, refetch, save, error } = useNotificationPrefs();

  function flip(kind: Kind, on: boolean) {
    const isUntested = avisos.escritorio && avisos.estado !== 'granted';
    if (on && kind !== 'informe_vos' && isUntested) void avisos.activar();
    void save(flipped(prefs ?? {}, kind));
  }
  return (
    <>
      <section className={styles.settings}>
        <header>
          <h3>{traducir('Avisos')}</h3>
          <p>
            {traducir(
              'Te llegan como notificación de la app si la tenés instalada, y si no por el chat o por mail. Podés apagar los que no quieras.',
            )}
          </p>
        </header>
        <EsteAparato {...avisos} />
        {error && (
          <p role="alert" className={styles.error}>
            {error}
          </p>
        )}
        {isPending && <Spinner label={traducir('Cargando…')} />}
        {isError && !prefs && (
          <NoSePudoLeer texto={traducir('No se pudo cargar.')} onReintentar={refetch} />
        )}
        {prefs && (
          <ul className={styles.kinds}>
            {notificationKinds.map(({ id, ...texts }) => (
              <FilaConInterruptor
                key={id}
                {...texts}
                isOn={isOn(prefs, id)}
                onChange={(on) => flip(id, on)}
              >
                <Detalle kind={id} prefs={prefs} onChange={save} />
              </FilaConInterruptor>
            ))}
          </ul>
        )}
      </section>
      <AvisoDeLlamadas />
    </>
  );
}

function EsteAparato({
  estado,
  pidiendo,
  activar,
  escritorio,
}: ReturnType<typeof useAvisosDelSistema>) {
  if (!estado) return null;
  const ask = () => void activar();
  if (escritorio) {
    return <AvisosDelEscritorio estado={estado} probando={pidiendo} alActivar={ask} />;
  }
  const device = { estado, pidiendo, activar: ask };
  return IS_NATIVE ? (
    <PermisoDeNotificaciones {...device} />
  ) : (
    <FilaDeAvisos {...device} titulo={traducir('Avisos en este dispositivo')} />
  );
}

interface DetalleProps {
  kind: Kind;
  prefs: NotificationPrefs;
  onChange: (prefs: NotificationPrefs) => void;
}

/** What there is to choose about a kind. */
function Detalle({ kind, prefs, onChange }: DetalleProps) {
  if (kind === 'calendar') {
    return (
      <AvisoPorDefectoDeEventos
        value={alertasDeEventos(prefs)}
        onChange={(calendar_alerts) => onChange({ ...prefs, calendar_alerts })}
      />
    );
  }
  if (kind === 'informe_vos') {
    return (
      <InformeVosPorMail
        dias={diasDelInforme(prefs)}
        onDias={(informe_vos_dias) => onChange({ ...prefs, informe_vos_dias })}
      />
    );
  }
  return null;
}
