import { traducir } from '../../i18n';
import card from '../entry/card.module.css';
import { Heading } from '../entry/Heading';

export function AccountCreated({ email }: { email: string }) {
  return (
    <section role="status">
      <Heading
        signo="listo"
        titulo={traducir('¡Cuenta creada!')}
        linea={traducir('Revisá tu mail para confirmar la cuenta')}
      />
      <p className={card.text}>
        {traducir('Te mandamos un link de confirmación a')} <strong>{email}</strong>
      </p>
      <p className={card.text}>{traducir('En un momento te llevamos…')}</p>
    </section>
  );
}
