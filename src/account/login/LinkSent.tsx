import { Mail } from 'lucide-react';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import card from '../entry/card.module.css';

export function LinkSent({ email, onBack }: { email: string; onBack: () => void }) {
  return (
    <section role="status">
      <span className={card.sign}>
        <Mail size={24} aria-hidden="true" />
      </span>
      <h1 className={card.title}>{traducir('Revisá tu mail')}</h1>
      <p className={card.text}>
        {traducir('Te mandamos un link para entrar a')} <strong>{email}</strong>
      </p>
      <p className={card.text}>
        {traducir('Tocá el link del mail y entrás al instante, sin contraseña.')}
      </p>
      <div className={card.body}>
        <Button size="lg" block onClick={onBack}>
          {traducir('Volver al ingreso')}
        </Button>
      </div>
    </section>
  );
}
