import { traducir } from '../../i18n';
import styles from './Consent.module.css';
import { receiverOf } from './receiverOf';

/** Anybody may call their program "Claude". Where the access goes can't be made up. */
export function Receiver({ address }: { address: string }) {
  const { kind, name } = receiverOf(address);
  return (
    <p className={styles.receiver}>
      {
        {
          site: traducir('El acceso va a este sitio, y no a un programa de este dispositivo:'),
          machine: traducir('El acceso va a un programa de este dispositivo:'),
          app: traducir('El acceso va a la aplicación de este dispositivo que se abre con:'),
        }[kind]
      }
      <b>{name}</b>
      {kind === 'site' &&
        traducir('Autorizalo sólo si es el de la aplicación que estabas conectando.')}
    </p>
  );
}
