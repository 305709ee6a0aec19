import { Search } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../i18n';
import type { ColsCfg } from '../../records/board';
import type { KnowledgeEntity } from '../../records/entity';
import { plegar } from '../../records/search';
import { Checkbox } from '../../ui/Field';
import { Switch } from '../../ui/Switch';
import styles from './PanelDeTableros.module.css';

interface ColumnasFijasProps {
  entidades: readonly KnowledgeEntity[];
  columnas: ColsCfg;
  onCambiar: (columns: ColsCfg) => void;
}

/** Which entities always have a column, and whether the others have one while they have tasks. */
export function ColumnasFijas({ entidades, columnas, onCambiar }: ColumnasFijasProps) {
  const { fixed, autoShow } = columnas;
  const [search, setSearch] = useState('');
  const wanted = plegar(search.trim());
  const found = entidades.filter(({ canonical_name: name }) => plegar(name).includes(wanted));
  const isFixed = ({ id }: KnowledgeEntity) => fixed.includes(String(id));
  const rows = [...found.filter(isFixed), ...found.filter((entity) => !isFixed(entity))];
  const label = traducir('Mostrar las que tienen tareas');
  return (
    <div className={styles.columns}>
      <div className={styles.setting}>
        <span>
          <b>{label}</b>
          <small>
            {autoShow ? traducir('Automáticas + las que fijes') : traducir('Sólo las que fijes')}
          </small>
        </span>
        <Switch
          label={label}
          checked={autoShow}
          onChange={(next) => onCambiar({ fixed, autoShow: next })}
        />
      </div>
      <label className={styles.search}>
        <Search size={13} aria-hidden="true" />
        <input
          aria-label={traducir('Buscar para fijar…')}
          placeholder={traducir('Buscar para fijar…')}
          value={search}
          onChange={(event) => setSearch(event.target.value)}
        />
        {fixed.length > 0 && <b>{fixed.length}</b>}
      </label>
      <div className={styles.entities}>
        {rows.slice(0, MOST).map((entity) => (
          <Checkbox
            key={entity.id}
            checked={isFixed(entity)}
            onChange={(wants) => {
              const others = fixed.filter((id) => id !== String(entity.id));
              onCambiar({ autoShow, fixed: wants ? [...others, String(entity.id)] : others });
            }}
          >
            {entity.canonical_name}
          </Checkbox>
        ))}
        {rows.length === 0 && <p>{traducir('No hay entidades de este tipo en el Atlas.')}</p>}
      </div>
    </div>
  );
}

/** A longer list is searched. */
const MOST = 200;
