import { Check } from 'lucide-react';
import { traducir } from '../../i18n';
import { classes } from '../../ui/classes';
import card from '../entry/card.module.css';

export function AccountCreated({ email }: { email: string }) {
  return (
    <section role="status">
      <span className={classes(card.sign, card.done)}>
        <Check size={26} aria-hidden="true" />
      </span>
      <h1 className={card.title}>{traducir('¡Cuenta creada!')}</h1>
      <p className={card.line}>{traducir('Revisá tu mail para confirmar la cuenta')}</p>
      <p className={card.text}>
        {traducir('Te mandamos un link de confirmación a')} <strong>{email}</strong>
      </p>
      <p className={card.text}>{traducir('En un momento te llevamos…')}</p>
    </section>
  );
}
