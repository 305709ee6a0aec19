import { CircleAlert, CircleCheck } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../i18n';
import { type CuentaExterna, lugaresDe } from '../../records/outsideTools';
import { Button } from '../../ui/Button';
import { SearchField } from '../../ui/SearchField';
import { FilaDeLugar } from './FilaDeLugar';
import styles from './integrations.module.css';
import { proyectosBuscados } from './sync';
import { TEXTOS } from './texts';
import type { Sincronizacion } from './useSincronizacion';

/** More than these are searched. */
const MANY = 8;

interface CuentaConectadaProps {
  cuenta: CuentaExterna;
  sync: Sincronizacion;
}

/** One ClickUp workspace or Jira site, with its lists or projects. */
export function CuentaConectada({ cuenta, sync }: CuentaConectadaProps) {
  const [search, setSearch] = useState('');
  const [isNew] = useState(() => lugaresDe(cuenta).every(({ sync_enabled }) => !sync_enabled));
  const { herramienta, conectando } = sync;
  const texts = TEXTOS[herramienta];
  const isActive = cuenta.status === 'active';
  const places = lugaresDe(cuenta);
  const isSlow = isActive && cuenta.webhook_activo === false;
  const address = cuenta.site_url?.replace(/^https?:\/\//, '');
  return (
    <section className={styles.account}>
      <header>
        {isActive ? (
          <CircleCheck size={16} className={styles.good} aria-hidden="true" />
        ) : (
          <CircleAlert size={16} className={styles.bad} aria-hidden="true" />
        )}
        <div>
          <h4>{cuenta.team_name || cuenta.site_name || cuenta.display_name}</h4>
          <p>{[address, cuenta.display_name].filter(Boolean).join(' · ')}</p>
        </div>
        {!isActive && (
          <Button size="sm" variant="primary" busy={conectando} onClick={sync.conectar}>
            {traducir('Volver a conectar')}
          </Button>
        )}
        <Button size="sm" variant="quiet" onClick={() => sync.desconectar(cuenta)}>
          {traducir('Desconectar')}
        </Button>
      </header>
      {!isActive && (
        <p className={styles.error}>
          {cuenta.sync_error ? traducir(cuenta.sync_error) : traducir('requiere reconexión')}
        </p>
      )}
      <details className={styles.legend} open={isNew}>
        <summary>{texts.elegi}</summary>
        {texts.leyenda.map(([term, meaning]) => (
          <p key={term}>
            <strong>{term}</strong> {meaning}
          </p>
        ))}
      </details>
      {isSlow && places.some(({ sync_enabled }) => sync_enabled) && (
        <p className={styles.note}>
          {traducir(
            'Los cambios de Jira llegan cada 2 minutos (el aviso al instante no está activo para este sitio).',
          )}
        </p>
      )}
      {places.length > MANY && (
        <SearchField
          label={herramienta === 'jira' ? traducir('Buscar proyecto…') : traducir('Buscar lista…')}
          value={search}
          onChange={setSearch}
        />
      )}
      {places.length === 0 && (
        <p className={styles.note}>
          {isActive && herramienta === 'jira' && !cuenta.projects
            ? traducir('Cargando proyectos de Jira…')
            : texts.vacio}
        </p>
      )}
      <ul className={styles.places}>
        {proyectosBuscados(places, search).map((lugar) => (
          <FilaDeLugar key={lugar.id} lugar={lugar} sync={sync} trabada={!isActive} />
        ))}
      </ul>
    </section>
  );
}
