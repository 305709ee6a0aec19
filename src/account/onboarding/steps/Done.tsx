import { Check } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../../i18n';
import { Button } from '../../../ui/Button';
import wizard from '../Wizard.module.css';
import styles from './steps.module.css';

interface DoneProps {
  name: string;
  /** The host may still have to load the workspace before it can show it. */
  onFinish: (tour: boolean) => Promise<void> | void;
}

export function Done({ name, onFinish }: DoneProps) {
  const [chosen, setChosen] = useState<boolean | null>(null);

  async function finish(tour: boolean) {
    if (chosen !== null) return;
    setChosen(tour);
    await onFinish(tour);
    setChosen(null);
  }

  return (
    <>
      <div className={styles.done}>
        <span>
          <Check size={30} aria-hidden="true" />
        </span>
        <h1>{traducir('¡Workspace listo!')}</h1>
        <p>
          <strong>{name}</strong> {traducir('está configurado y listo para usar.')}
        </p>
      </div>
      <footer className={wizard.footer}>
        <span className={wizard.space} />
        <Button variant="quiet" busy={chosen === false} onClick={() => finish(false)}>
          {traducir('Empezar')}
        </Button>
        <Button autoFocus variant="primary" busy={chosen === true} onClick={() => finish(true)}>
          {traducir('Hacer el tour')}
        </Button>
      </footer>
    </>
  );
}
