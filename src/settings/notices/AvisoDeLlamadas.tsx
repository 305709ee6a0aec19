import { useEffect, useState } from 'react';
import { traducir } from '../../i18n';
import { type CallNoticeState, desktopBridge } from '../../platform/desktopBridge';
import { messageOf } from '../../platform/messageOf';
import styles from './AjustesDeAvisos.module.css';
import { FilaConInterruptor } from './FilaConInterruptor';

/** Whether this computer offers to record when a call begins. Only its own application can tell that one does. */
export function AvisoDeLlamadas() {
  const [estado, setEstado] = useState<CallNoticeState | null>(null);
  const [error, setError] = useState('');

  useEffect(() => {
    let isHere = true;
    const read = async () => (await desktopBridge()?.getAvisoLlamadas?.()) ?? null;
    read().then(
      (now) => isHere && setEstado(now),
      () => {},
    );
    return () => {
      isHere = false;
    };
  }, []);

  if (!estado?.disponible) return null;

  async function cambiar(avisar: boolean) {
    const before = estado;
    setEstado({ disponible: true, avisar });
    setError('');
    try {
      const now = await desktopBridge()?.setAvisoLlamadas?.(avisar);
      if (now) setEstado(now);
    } catch (failure) {
      setEstado(before);
      setError(messageOf(failure) || traducir('No se pudo guardar.'));
    }
  }
  return (
    <section className={styles.settings}>
      <h3>{traducir('En esta computadora')}</h3>
      <ul className={styles.kinds}>
        <FilaConInterruptor
          titulo={traducir('Avisarme cuando empiece una llamada')}
          descripcion={traducir(
            'Cuando detecta que arrancó una llamada te ofrece grabar el recap. Vale sólo para esta computadora.',
          )}
          isOn={estado.avisar}
          onChange={(on) => void cambiar(on)}
        />
      </ul>
      {error && (
        <p role="alert" className={styles.error}>
          {error}
        </p>
      )}
    </section>
  );
}
