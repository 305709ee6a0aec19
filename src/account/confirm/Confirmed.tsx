import { useNavigate } from 'react-router';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { classes } from '../../ui/classes';
import { destinoDeConector } from '../destination';
import card from '../entry/card.module.css';
import { Heading } from '../entry/Heading';
import type { Ending } from './useConfirmation';

export function Confirmed({ ending }: { ending: Ending }) {
  return (
    <section role="status">
      <Heading
        signo="listo"
        titulo={traducir('¡Email confirmado!')}
        linea={traducir('Tu cuenta ya está lista')}
      />
      {ending.kind === 'app' ? (
        <HandedOver url={ending.url} />
      ) : (
        <p className={card.text}>{whatComesNext(ending)}</p>
      )}
    </section>
  );
}

function HandedOver({ url }: { url: string }) {
  const navigate = useNavigate();
  return (
    <>
      <p className={card.text}>{traducir('Listo. Seguí en la app de Quorvanelle.')}</p>
      <p className={card.text}>
        {traducir('Si no se abrió sola, tocá el botón. Después podés cerrar esta pestaña.')}
      </p>
      <div className={classes(card.body, card.stack)}>
        <a className={card.buttonLink} href={url}>
          {traducir('Abrir Quorvanelle')}
        </a>
        <p className={card.note}>{traducir('¿Abriste el mail en otro aparato?')}</p>
        <Button variant="quiet" onClick={() => navigate('/login')}>
          {traducir('Entrá acá con tu contraseña')}
        </Button>
      </div>
    </>
  );
}

function whatComesNext(ending: Exclude<Ending, { kind: 'app' }>) {
  if (ending.kind === 'ingreso') {
    return (
      <>
        {traducir('Ya podés entrar con tu email y tu contraseña')}
        <br />
        {traducir('Te llevamos a entrar…')}
      </>
    );
  }
  return destinoDeConector(ending.destino)
    ? traducir('Te llevamos a autorizar la conexión…')
    : traducir('Te llevamos a tu cuenta…');
}
