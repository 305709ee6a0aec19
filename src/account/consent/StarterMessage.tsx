import { entreComillas, traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import styles from './Consent.module.css';

interface StarterProps {
  client: string;
  message: string;
  copied: boolean;
  onCopy: () => void;
}

/** A first thing to say in the chat, for an account that is still empty. */
export function StarterMessage({ client, message, copied, onCopy }: StarterProps) {
  return (
    <div className={styles.starter}>
      <p>
        {traducir('Para empezar, escribile a')} {client}:
      </p>
      <p className={styles.message}>{entreComillas(message)}</p>
      <div>
        <small>
          {copied
            ? traducir('Copiado: pegalo en el chat.')
            : traducir('Arranca vacío: con esto queda armado. Se copia al autorizar.')}
        </small>
        <Button size="sm" onClick={onCopy}>
          {copied ? traducir('Copiado') : traducir('Copiar')}
        </Button>
      </div>
    </div>
  );
}
