import { useId } from 'react';
import { traducir } from '../../i18n';
import { HAY_APPS } from '../../platform/deployment';
import { Button } from '../../ui/Button';
import { DialogFrame } from '../../ui/DialogFrame';
import styles from './PresentacionAppDeEscritorio.module.css';

interface PresentacionAppDeEscritorioProps {
  open: boolean;
  onClose: () => void;
  /** Records in the browser, where there is no application to offer. */
  onGrabarAca: () => void;
}

/** What the desktop application can do that a browser can't. */
export function PresentacionAppDeEscritorio(props: PresentacionAppDeEscritorioProps) {
  const { open, onClose, onGrabarAca } = props;
  const titleId = useId();
  if (!open) return null;
  return (
    <DialogFrame labelledBy={titleId} onClose={onClose} dim={0.55} className={styles.dialog}>
      <h2 id={titleId}>{traducir('Grabar recaps vive en la app')}</h2>
      <p>
        {traducir(
          'El navegador no puede escuchar el audio de tu sistema ni ver tu pantalla. La app de Quorvanelle sí — y convierte tus reuniones en recaps con todo el contexto.',
        )}
      </p>
      {!HAY_APPS && (
        <Button variant="primary" size="lg" data-foco="" onClick={onGrabarAca}>
          {traducir('Grabar acá con el micrófono')}
        </Button>
      )}
      <Button variant="quiet" onClick={onClose}>
        {traducir('Ahora no · seguir en el navegador')}
      </Button>
    </DialogFrame>
  );
}
