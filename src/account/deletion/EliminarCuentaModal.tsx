import { Check, TriangleAlert } from 'lucide-react';
import { useId } from 'react';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { DialogFrame } from '../../ui/DialogFrame';
import styles from './EliminarCuentaModal.module.css';
import { ConfirmStep, ReasonStep, ScopeStep } from './steps';
import { type AccountDeletion, STEPS, useAccountDeletion } from './useAccountDeletion';

interface ModalProps {
  open: boolean;
  onClose: () => void;
}

/** Says what deleting the account means, asks why, and deletes it. */
export function EliminarCuentaModal({ open, onClose }: ModalProps) {
  const deletion = useAccountDeletion();
  return open ? <Dialog deletion={deletion} onClose={onClose} /> : null;
}

function Dialog({ deletion, onClose }: { deletion: AccountDeletion; onClose: () => void }) {
  const { step, deleting, error, isReady, advance, back } = deletion;
  const titleId = useId();
  const isLast = step === STEPS.length - 1;

  return (
    <DialogFrame
      labelledBy={titleId}
      busy={deleting}
      onClose={() => deleting || onClose()}
      className={styles.panel}
    >
      <header className={styles.header}>
        <h1 id={titleId}>
          <TriangleAlert size={18} aria-hidden="true" />
          {traducir('Eliminar cuenta')}
        </h1>
        <ol className={styles.steps}>
          {STEPS.map((name, i) => (
            <li
              key={name}
              data-reached={i <= step || undefined}
              aria-current={i === step ? 'step' : undefined}
            >
              <span>{i < step ? <Check size={12} aria-hidden="true" /> : i + 1}</span>
              {name}
            </li>
          ))}
        </ol>
      </header>
      <form
        id={`${titleId}-form`}
        className={styles.body}
        onSubmit={(event) => {
          event.preventDefault();
          void advance();
        }}
      >
        {step === 0 && <ScopeStep />}
        {step === 1 && <ReasonStep deletion={deletion} />}
        {isLast && <ConfirmStep deletion={deletion} />}
        {error && (
          <p role="alert" className={styles.error}>
            {error}
          </p>
        )}
      </form>
      <footer className={styles.footer}>
        {step > 0 && (
          <Button variant="quiet" disabled={deleting} onClick={back}>
            {traducir('Atrás')}
          </Button>
        )}
        <span className={styles.space} />
        <Button disabled={deleting} onClick={onClose}>
          {traducir('Cancelar')}
        </Button>
        <Button
          type="submit"
          form={`${titleId}-form`}
          variant={isReady ? 'danger' : 'secondary'}
          disabled={!isReady}
          busy={deleting}
        >
          {mainLabel(isLast, deleting)}
        </Button>
      </footer>
    </DialogFrame>
  );
}

function mainLabel(isLast: boolean, deleting: boolean): string {
  if (deleting) return traducir('Eliminando…');
  return isLast ? traducir('Eliminar para siempre') : traducir('Continuar');
}
