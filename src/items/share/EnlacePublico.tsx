import { Globe } from 'lucide-react';
import { useId } from 'react';
import { traducir } from '../../i18n';
import { Checkbox } from '../../ui/Field';
import { BotonCopiar } from '../../ui/kit';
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
          <BotonCopiar texto={direccion} titulo={traducir('Copiar link')} />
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
