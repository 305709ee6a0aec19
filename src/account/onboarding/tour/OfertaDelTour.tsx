import { traducir } from '../../../i18n';
import { Button } from '../../../ui/Button';
import { bottomNotice } from '../../../ui/bottomNotices';
import { LAYERS } from '../../../ui/layers';
import { Portal } from '../../../ui/Portal';
import styles from './OfertaDelTour.module.css';

interface OfertaDelTourProps {
  onEmpezar: () => void;
  onAhoraNo: () => void;
}

export const OfertaDelTour = ({ onEmpezar, onAhoraNo }: OfertaDelTourProps) => (
  <Portal>
    <section
      ref={bottomNotice}
      aria-label={traducir('¿Hacemos un tour rápido?')}
      className={styles.card}
      style={{ zIndex: LAYERS.tourPanel }}
    >
      <h2>{traducir('¿Hacemos un tour rápido?')}</h2>
      <p>
        {traducir(
          'Te muestro cómo funciona Quorvanelle en un par de minutos: daily note, tareas, calendario, Atlas y más. Podés saltarlo cuando quieras.',
        )}
      </p>
      <footer>
        <Button size="sm" variant="quiet" onClick={onAhoraNo}>
          {traducir('Ahora no')}
        </Button>
        <Button size="sm" variant="primary" onClick={onEmpezar}>
          {traducir('Empezar tour')}
        </Button>
      </footer>
    </section>
  </Portal>
);
