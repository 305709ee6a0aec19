import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import card from '../entry/card.module.css';
import { Heading } from '../entry/Heading';

export function LinkSent({ email, onBack }: { email: string; onBack: () => void }) {
  return (
    <section role="status">
      <Heading signo="mail" titulo={traducir('Revisá tu mail')} />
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
