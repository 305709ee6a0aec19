/*
 * Renders the side panel that lists the entities of the atlas, with search, sorting and type
 * filter above the rows and further actions below. The sort lives in AtlasList, which stores it
 * and passes it to SortSwitch and EntityRows. Search text, type filter and the switch for
 * unconfirmed entities are shared through useListing instead, so the small components here read
 * and set them without props. Dialogs aren't rendered here: the buttons ask for them through show,
 * with the name of what to open.
 */
import { BookOpenText, History, Sparkles, Trash2, Waypoints } from 'lucide-react';
import { useState } from 'react';
import { entityTypeColors } from '../../entities/colours';
import { ICONOS_DE_TIPO, typeLabel } from '../../entities/types';
import { traducir } from '../../i18n';
import { SortSwitch } from '../../items/sorting/SortSwitch';
import { type ItemSort, nextSort, type SortField } from '../../items/sorting/sorting';
import { readText, writeText } from '../../platform/storage';
import { IconButton } from '../../ui/Button';
import { CreateMenuButton } from '../../ui/CreateMenuButton';
import { BotonIconoGiratorio, PanelLateral, useAnchoRedimensionable } from '../../ui/kit';
import { SearchField } from '../../ui/SearchField';
import { Switch } from '../../ui/Switch';
import { useFindKey } from '../../ui/useFindKey';
import { useAtlasActions, useAtlasHost, useAtlasPlace } from '../contexts';
import styles from './AtlasList.module.css';
import { EntityRows } from './EntityRows';
import { useListing } from './listing';
import { ATLAS_LIST_TYPES } from './types';

const SORT_KEY = 'qv_atlas_sort';
/**
 * Ties the search field to the find key, which looks the field up by this id.
 */
const SEARCH_FIELD = 'qv-atlas-search';

/** Everybody and everything of the atlas, beside what is open. */
export function AtlasList() {
  const { isListFolded, isNarrow, selected, mode } = useAtlasPlace();
  // True on a narrow screen with no entity selected and no graph open. The panel then gets no
  // handler to fold it.
  const isAlone = isNarrow && !selected && mode !== 'graph';
  const { toggleList, unfoldList } = useAtlasActions();
  const { width, onResizeMouseDown } = useAnchoRedimensionable({
    storageKey: 'qv_atlas_left_width',
    min: 200,
    max: 520,
    defaultWidth: 268,
  });
  // Passed as a function, so storage is read on the first render only.
  const [sort, setSort] = useState(readSort);
  // The sort is written in its stored spelling but kept in state in its own, and readSort undoes
  // the difference on the next mount.
  const onSort = (field: SortField) => {
    const next = nextSort(sort, field);
    writeText(SORT_KEY, storedSort(next));
    setSort(next);
  };
  // The panel may be folded when the key is pressed, so it is unfolded first and the text of the
  // field is selected afterwards.
  useFindKey(() => {
    unfoldList();
    // The field may only now come into being.
    setTimeout(() => {
      const field = document.getElementById(SEARCH_FIELD);
      // Also covers a field that isn't there, since null is no instance of HTMLInputElement.
      if (field instanceof HTMLInputElement) field.select();
    });
  });
  return (
    <PanelLateral
      titulo="Atlas"
      Icono={BookOpenText}
      cerrada={isListFolded}
      // Under it there would be nothing to see.
      onAlternar={isAlone ? undefined : toggleList}
      ancho={width}
      onAgrandar={onResizeMouseDown}
      cubre={isNarrow}
      acciones={<Actions />}
      cabecera={
        <>
          <Search />
          <SortSwitch sort={sort} onSort={onSort} />
          <TypeFilter />
        </>
      }
      pie={<Footer />}
    >
      <EntityRows sort={sort} />
    </PanelLateral>
  );
}

/**
 * The values readSort can return. A sort left out of this list would still be stored, but would be
 * read back as alpha_asc.
 */
const ALL_SORTS = ['alpha_asc', 'alpha_desc', 'modified_asc', 'modified_desc'] as const;

/** Here its fields are stored by other names. */
const storedSort = (sort: ItemSort) => sort.replace('alpha', 'name').replace('modified', 'date');

/**
 * Goes through the known sorts and compares their stored spelling, so "date_desc" gives
 * modified_desc. Nothing stored, or a text that matches none, gives alpha_asc.
 */
const readSort = (): ItemSort =>
  ALL_SORTS.find((sort) => storedSort(sort) === readText(SORT_KEY)) ?? 'alpha_asc';

function Actions() {
  const { canWrite } = useAtlasHost();
  const { onAbrirGrafo, show } = useAtlasActions();
  const { setTypeFilter } = useListing();
  // Clears the type filter shared with the list before opening the graph, as the button promises
  // the whole atlas. The search text is left as it is.
  const showAll = () => {
    setTypeFilter(null);
    onAbrirGrafo();
  };
  return (
    <>
      <IconButton label={traducir('Ver todo el Atlas')} size="sm" onClick={showAll}>
        <Waypoints size={15} />
      </IconButton>
      {canWrite && (
        <CreateMenuButton
          title={traducir('Nueva etiqueta')}
          onClick={() => show({ what: 'create' })}
        />
      )}
    </>
  );
}

/**
 * The text goes to useListing and not to local state, so that it reaches beyond this field.
 */
function Search() {
  const { search, setSearch } = useListing();
  return (
    <SearchField
      id={SEARCH_FIELD}
      clears
      label={traducir('Buscar etiqueta…')}
      value={search}
      onChange={setSearch}
    />
  );
}

function TypeFilter() {
  const { typeFilter, setTypeFilter } = useListing();
  return (
    <div className={styles.types}>
      <button type="button" aria-pressed={!typeFilter} onClick={() => setTypeFilter(null)}>
        {traducir('Todo')}
      </button>
      {ATLAS_LIST_TYPES.map((type) => {
        // The icon takes the colour of its type only while active; otherwise it inherits the
        // colour of the button.
        const Icono = ICONOS_DE_TIPO[type];
        const isActive = type === typeFilter;
        return (
          <button
            key={type}
            type="button"
            aria-pressed={isActive}
            onClick={() => setTypeFilter(isActive ? null : type)}
          >
            <span style={{ color: isActive ? entityTypeColors[type] : undefined }}>
              <Icono size={12} aria-hidden="true" />
            </span>
            {typeLabel(type)}
          </button>
        );
      })}
    </div>
  );
}

function Footer() {
  // With a count of 0 the switch isn't rendered at all, whatever mostrarSombras says.
  const { cantidadSombras: n, mostrarSombras, onToggleSombras } = useListing();
  // Only the button to optimise depends on write access; history and trash are offered to readers
  // as well.
  const { canWrite } = useAtlasHost();
  const { onOrdenar, show } = useAtlasActions();
  // The tooltip names what the next click will do, so its first part changes with the state of the
  // switch.
  const explained = [
    mostrarSombras
      ? traducir('Esconder las entidades sin confirmar')
      : traducir('Mostrar las entidades sin confirmar'),
    traducir('buscando aparecen aunque esté apagado'),
  ].join(' · ');
  return (
    <>
      {n > 0 && (
        <label className={styles.shadows} title={explained}>
          <Switch
            checked={mostrarSombras}
            label={`${traducir('Sin confirmar')} ${n}`}
            onChange={onToggleSombras}
          />
          {traducir('Sin confirmar')} {n}
        </label>
      )}
      {canWrite && (
        <BotonIconoGiratorio
          Icono={Sparkles}
          titulo={traducir('Optimizar el Atlas: fusionar, separar y confirmar en tanda')}
          onClick={onOrdenar}
        />
      )}
      <BotonIconoGiratorio
        Icono={History}
        titulo={traducir('Historial de la wiki')}
        onClick={() => show({ what: 'history' })}
      />
      <BotonIconoGiratorio
        Icono={Trash2}
        titulo={traducir('Papelera (entidades eliminadas)')}
        onClick={() => show({ what: 'trash' })}
      />
    </>
  );
}
