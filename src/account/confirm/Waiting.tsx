import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { classes } from '../../ui/classes';
import { Spinner } from '../../ui/Spinner';
import { Banner } from '../entry/Banner';
import card from '../entry/card.module.css';
import { Heading } from '../entry/Heading';
import type { EsperaDeConfirmacion } from '../useEsperaDeConfirmacion';
import styles from './Waiting.module.css';

interface WaitingProps {
  email: string;
  espera: EsperaDeConfirmacion;
  onPasteCode: () => void;
}

/** The tab that signed up, until the address is confirmed somewhere. */
export function Waiting({ email, espera, onPasteCode }: WaitingProps) {
  const { estado, aviso, vaAAutorizar, entrarYa } = espera;
  return (
    <section>
      <Heading signo="mail" titulo={traducir('Revisá tu mail')} />
      <p className={card.text}>
        {traducir('Te mandamos el link para confirmar la cuenta a')} <strong>{email}</strong>
      </p>
      {estado === 'cedida' ? (
        <p className={card.text} role="status">
          <strong>{traducir('Seguiste en la otra pestaña. Ya podés cerrar ésta.')}</strong>
        </p>
      ) : (
        <div className={classes(card.body, card.stack)}>
          <p className={styles.progress} role="status">
            <Spinner size="sm" />
            <span>{estado === 'entrando' ? traducir('Entrando…') : waitingText(vaAAutorizar)}</span>
          </p>
          <Banner>{aviso}</Banner>
          <Button size="lg" block disabled={estado === 'entrando'} onClick={entrarYa}>
            {traducir('Ya lo confirmé, entrar')}
          </Button>
          <Button variant="quiet" onClick={onPasteCode}>
            {traducir('¿Tenés el código del mail? Pegalo acá')}
          </Button>
        </div>
      )}
    </section>
  );
}

function waitingText(vaAAutorizar: boolean): string {
  return vaAAutorizar
    ? traducir(
        'Abrilo en este aparato o en otro. Cuando lo confirmes, esta pantalla sigue sola a autorizar la conexión.',
      )
    : traducir('Abrilo en este aparato o en otro. Cuando lo confirmes, esta pantalla entra sola.');
}
