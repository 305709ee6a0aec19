import { TriangleAlert } from 'lucide-react';
import { useState } from 'react';
import { registrarAceptacion, TERMS_URL } from '../../../backend/terms';
import { traducir } from '../../../i18n';
import { readText, writeText } from '../../../platform/storage';
import { Button } from '../../../ui/Button';
import styles from './panels.module.css';

const KNOWN = 'qv_aviso_grabacion_ok';

/** Who records has to tell the others. Once that was understood, a line is enough. */
export function AvisoDeGrabacion() {
  const [isKnown, setKnown] = useState(() => readText(KNOWN) === '1');
  const terms = (label: string) => (
    <a href={TERMS_URL} target="_blank" rel="noopener noreferrer">
      {label}
    </a>
  );
  if (isKnown) {
    return (
      <p className={styles.reminder}>
        <TriangleAlert size={13} aria-hidden="true" />
        {traducir('Avisá a los demás que grabás.')} {terms(traducir('Términos'))}
      </p>
    );
  }
  const understand = () => {
    setKnown(true);
    writeText(KNOWN, '1');
    void registrarAceptacion('aviso_grabacion', { origen: 'recap_escritorio' });
  };
  return (
    <section className={styles.notice}>
      <h3>{traducir('Avisá que estás grabando')}</h3>
      <p>
        {traducir(
          'En muchos lugares todas las personas de una reunión tienen que saber que se graba, y estar de acuerdo. Avisarles te toca a vos.',
        )}
      </p>
      <footer>
        {terms(traducir('Ver los términos'))}
        <Button size="sm" onClick={understand}>
          {traducir('Entendido')}
        </Button>
      </footer>
    </section>
  );
}
