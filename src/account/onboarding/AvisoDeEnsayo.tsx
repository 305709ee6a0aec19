import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { LAYERS } from '../../ui/layers';
import styles from './AvisoDeEnsayo.module.css';

/** Floats over the wizard, but belongs to it: so the keyboard reaches it too. */
export function AvisoDeEnsayo({ onSalir }: { onSalir: () => void }) {
  return (
    <p className={styles.notice} style={{ zIndex: LAYERS.rehearsalPill }}>
      {traducir('Ensayo de usuario nuevo · no se guarda nada')}
      <Button size="sm" onClick={onSalir}>
        {traducir('Salir')}
      </Button>
    </p>
  );
}
