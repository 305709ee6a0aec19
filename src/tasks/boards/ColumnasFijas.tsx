import { Plus, Search } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../i18n';
import type { ColsCfg } from '../../records/board';
import type { KnowledgeEntity } from '../../records/entity';
import { plegar, searchBy } from '../../records/search';
import { Checkbox } from '../../ui/Field';
import { Switch } from '../../ui/Switch';
import styles from './PanelDeTableros.module.css';

interface ColumnasFijasProps {
  entidades: readonly KnowledgeEntity[];
  columnas: ColsCfg;
  onCambiar: (columns: ColsCfg) => void;
  /** Over the open board, and not among the settings of a saved one. */
  enMenu?: boolean;
  /** Makes an entity with what was searched in vain. */
  onCrear?: (name: string) => void;
}

const TEXTOS = {
  ajustes: {
    todas: traducir('Automáticas + las que fijes'),
    fijas: traducir('Sólo las que fijes'),
    ninguna: traducir('No hay entidades de este tipo en el Atlas.'),
  },
  menu: {
    todas: traducir('Auto + tus columnas fijas'),
    fijas: traducir('Solo tus columnas fijas'),
    ninguna: traducir('Nada para mostrar'),
  },
};

const byName = searchBy<KnowledgeEntity>(({ canonical_name }) => [canonical_name]);

/** Which entities always have a column, and whether the others have one while they have tasks. */
export function ColumnasFijas({
  entidades,
  columnas,
  onCambiar,
  enMenu = false,
  onCrear,
}: ColumnasFijasProps) {
  const { fixed, autoShow } = columnas;
  const [search, setSearch] = useState('');
  const wanted = plegar(search.trim());
  const found = entidades.filter(byName(search));
  const isFixed = ({ id }: KnowledgeEntity) => fixed.includes(String(id));
  const rows = [...found.filter(isFixed), ...found.filter((entity) => !isFixed(entity))];
  const label = traducir('Mostrar las que tienen tareas');
  const textos = enMenu ? TEXTOS.menu : TEXTOS.ajustes;
  const isNew =
    onCrear !== undefined &&
    wanted !== '' &&
    !entidades.some(({ canonical_name: name }) => plegar(name.trim()) === wanted);
  return (
    <div className={styles.columns}>
      <label className={styles.setting}>
        <span>
          <b>{label}</b>
          <small>{autoShow ? textos.todas : textos.fijas}</small>
        </span>
        <Switch
          label={label}
          checked={autoShow}
          onChange={(next) => onCambiar({ fixed, autoShow: next })}
        />
      </label>
      <label className={styles.search}>
        <Search size={13} aria-hidden="true" />
        <input
          data-foco={enMenu ? '' : undefined}
          aria-label={traducir('Buscar para fijar…')}
          placeholder={traducir('Buscar para fijar…')}
          value={search}
          onChange={(event) => setSearch(event.target.value)}
        />
        {fixed.length > 0 && <b>{fixed.length}</b>}
      </label>
      <div className={styles.entities}>
        {isNew && (
          <button
            type="button"
            className={styles.create}
            onClick={() => {
              onCrear(search.trim());
              setSearch('');
            }}
          >
            <Plus size={13} aria-hidden="true" />
            {traducir('Crear "')}
            {search.trim()}"
          </button>
        )}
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
        {rows.length === 0 && !isNew && <p>{textos.ninguna}</p>}
      </div>
    </div>
  );
}

/** A longer list is searched. */
const MOST = 200;
