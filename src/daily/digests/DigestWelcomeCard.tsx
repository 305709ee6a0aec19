import { CalendarClock, Sparkles, X } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../i18n';
import { readText, writeText } from '../../platform/storage';
import { IconButton } from '../../ui/Button';
import styles from './DigestWelcomeCard.module.css';
import { programarDigests } from './reports';

const SEEN_KEY = 'qv_digest_intro_visto';

interface DigestWelcomeCardProps {
  puedeGenerar: boolean;
  ofreceMail: boolean;
}

/** What digests are, until it has been closed once. */
export function DigestWelcomeCard({ puedeGenerar, ofreceMail }: DigestWelcomeCardProps) {
  const [visto, setVisto] = useState(() => readText(SEEN_KEY) === '1');
  if (visto) return null;
  return (
    <section className={styles.cards} aria-label={traducir('Bienvenida al Digest')}>
      <div className={styles.card}>
        <Sparkles size={18} aria-hidden="true" />
        <div>
          <h2>{traducir('Tu Digest')}</h2>
          <p>
            {puedeGenerar
              ? traducir(
                  'Un resumen que escribe la IA con tus notas, reuniones y tareas. Elegí el período arriba y generá el primero.',
                )
              : traducir(
                  'Un resumen que escribe la IA con las notas, reuniones y tareas de este espacio. El período se elige arriba.',
                )}
          </p>
        </div>
        <IconButton
          size="sm"
          label={traducir('Cerrar')}
          onClick={() => {
            writeText(SEEN_KEY, '1');
            setVisto(true);
          }}
        >
          <X size={14} />
        </IconButton>
      </div>
      {ofreceMail && (
        <button type="button" className={styles.card} onClick={programarDigests}>
          <CalendarClock size={18} aria-hidden="true" />
          <span>
            <strong>{traducir('Programá los digest automáticos')} →</strong>
            <span>
              {traducir(
                'Elegí los días, la hora y el tipo, y te llegan por mail sin tener que generarlos.',
              )}
            </span>
          </span>
        </button>
      )}
    </section>
  );
}
