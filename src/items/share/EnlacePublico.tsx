import { Check, Copy, Globe } from 'lucide-react';
import { useEffect, useId, useRef, useState } from 'react';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { Checkbox } from '../../ui/Field';
import { Switch } from '../../ui/Switch';
import styles from './Compartir.module.css';
import type { useEnlacePublico } from './useEnlacePublico';

interface EnlacePublicoProps {
  enlace: ReturnType<typeof useEnlacePublico>;
  /** Documents may bring what lies below them. */
  conArbol: boolean;
}

/** The page that anybody with the link may read. */
export function EnlacePublico({ enlace, conArbol }: EnlacePublicoProps) {
  const { publicacion, direccion, ocupado, error } = enlace;
  const titleId = useId();
  const switchId = useId();
  const isPublic = publicacion.is_public;
  return (
    <section className={styles.card} aria-labelledby={titleId}>
      <header className={styles.title}>
        <Globe size={16} aria-hidden="true" className={styles.globe} data-on={isPublic} />
        <h3 id={titleId}>
          <label htmlFor={switchId}>{traducir('Enlace público')}</label>
        </h3>
        <Switch
          id={switchId}
          label={traducir('Enlace público')}
          checked={isPublic}
          disabled={ocupado}
          onChange={(on) => (on ? enlace.publicar() : enlace.despublicar())}
        />
      </header>
      <p className={styles.help}>
        {isPublic
          ? traducir('Cualquiera con el link puede verlo (solo lectura).')
          : traducir('Generá un link para que cualquiera lo vea en modo solo lectura.')}
      </p>
      {isPublic && direccion && (
        <div className={styles.link}>
          <span title={direccion}>{direccion}</span>
          <BotonCopiar texto={direccion} />
        </div>
      )}
      {isPublic && conArbol && (
        <Checkbox checked={publicacion.include_tree} onChange={enlace.cambiarArbol}>
          {traducir('Compartir sub-documentos')}
        </Checkbox>
      )}
      {error && (
        <p role="alert" className={styles.error}>
          {error}
        </p>
      )}
    </section>
  );
}

const COPIADO_MS = 1800;

function BotonCopiar({ texto }: { texto: string }) {
  const [isCopied, setCopied] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  async function copiar() {
    try {
      await navigator.clipboard.writeText(texto);
    } catch {
      return; // Not allowed: the address can still be marked and copied.
    }
    setCopied(true);
    clearTimeout(timer.current);
    timer.current = setTimeout(() => setCopied(false), COPIADO_MS);
  }
  return (
    <Button
      size="sm"
      title={traducir('Copiar link')}
      className={isCopied ? styles.copied : undefined}
      icon={isCopied ? <Check size={13} /> : <Copy size={13} />}
      onClick={copiar}
    >
      {isCopied ? traducir('Copiado') : traducir('Copiar')}
    </Button>
  );
}
