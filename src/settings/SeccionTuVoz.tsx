import { useState } from 'react';
import { useAuth } from '../backend/session';
import { InsigniaDeVoz } from '../calendar/planner';
import { describirHuella, useMiVoz } from '../capture/voice';
import { traducir } from '../i18n';
import { Button } from '../ui/Button';
import styles from './Settings.module.css';

/** Whether recaps know the person's voice, and the ways to enrol and delete it. */
export function SeccionTuVoz({ onRegistrar }: { onRegistrar: () => void }) {
  const { getToken } = useAuth();
  const miVoz = useMiVoz({ getToken });
  const { cargando, hayModelo, huellas, huella, vector, borrar, borrando, error } = miVoz;
  const [isConfirming, setConfirming] = useState(false);
  // Where no voice can be told from another there is nothing to set.
  if (!hayModelo && huellas.length === 0) return null;
  return (
    <section>
      <h3>{traducir('Tu voz')}</h3>
      <p className={styles.help}>
        {traducir(
          'Leé cinco frases en voz alta y la app aprende a reconocer tu voz. En tus recaps, lo que digas vos queda marcado como «Yo», y lo que te comprometés a hacer queda a tu nombre; lo que le pedís a otro, no.',
        )}{' '}
        {traducir(
          'Y en las reuniones donde hablás, el recap suma la pestaña «Vos»: cómo te fue y en qué mejorar.',
        )}
      </p>
      <div className={styles.status}>
        <InsigniaDeVoz apagada={!vector} />
        <div>
          {cargando && traducir('Cargando…')}
          {!cargando && !huella && traducir('Todavía no registraste tu voz.')}
          {!cargando && huella && (
            <>
              <strong>{traducir('Tu voz está registrada')}</strong> ·{' '}
              {describirHuella(huella).fecha}
              {huella.aparato === 'telefono' && (
                <p>
                  {traducir(
                    'La grabaste desde el teléfono. La compu usa esa misma voz: no hace falta grabarla de nuevo.',
                  )}
                </p>
              )}
            </>
          )}
        </div>
        {isConfirming ? (
          <>
            <Button size="sm" variant="quiet" onClick={() => setConfirming(false)}>
              {traducir('Cancelar')}
            </Button>
            <Button
              size="sm"
              variant="danger"
              disabled={borrando}
              onClick={() => void borrar().then(() => setConfirming(false))}
            >
              {borrando ? traducir('Borrando…') : traducir('Borrar mi voz')}
            </Button>
          </>
        ) : (
          <>
            {huellas.length > 0 && (
              <Button
                size="sm"
                variant="quiet"
                title={traducir('Borrar mi voz')}
                onClick={() => setConfirming(true)}
              >
                {traducir('Borrar')}
              </Button>
            )}
            <Button size="sm" disabled={cargando || !hayModelo} onClick={onRegistrar}>
              {huella ? traducir('Volver a grabar mi voz') : traducir('Registrar mi voz')}
            </Button>
          </>
        )}
      </div>
      {isConfirming && (
        <p role="status" className={styles.help}>
          {traducir(
            '¿Borrar tu voz? Tus próximos recaps dejan de marcar lo que decís vos. Los que ya están no cambian.',
          )}
        </p>
      )}
      {error && (
        <p role="alert" className={styles.error}>
          {error}
        </p>
      )}
    </section>
  );
}
