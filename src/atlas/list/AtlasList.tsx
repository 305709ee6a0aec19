import { BookOpenText } from 'lucide-react';
import { useDeferredValue, useMemo, useState } from 'react';
import { traducir } from '../../i18n';
import { NoSePudoLeer, PanelLateral } from '../../ui/kit';
import { SearchField } from '../../ui/SearchField';
import { useAtlasActions, useAtlasData, useAtlasPlace } from '../contexts';
import { matchesEntitySearch } from '../search';
import styles from './AtlasList.module.css';

export function AtlasList() {
  const { allEntities, estado, recargar } = useAtlasData();
  const { selected, isListFolded } = useAtlasPlace();
  const { onSelectEntity, toggleList } = useAtlasActions();
  const [text, setText] = useState('');
  const query = useDeferredValue(text);
  const shown = useMemo(
    () => allEntities.filter((entity) => matchesEntitySearch(entity, query)),
    [allEntities, query],
  );
  return (
    <PanelLateral
      titulo="Atlas"
      Icono={BookOpenText}
      cerrada={isListFolded}
      onAlternar={toggleList}
      cabecera={<SearchField value={text} onChange={setText} label={traducir('Buscar…')} clears />}
    >
      {estado === 'fallo' && (
        <NoSePudoLeer texto={traducir('No se pudo leer el Atlas.')} onReintentar={recargar} />
      )}
      {shown.map((entity) => (
        <button
          key={entity.id}
          type="button"
          className={styles.row}
          aria-current={entity.id === selected?.id}
          onClick={() => onSelectEntity(entity)}
        >
          {entity.canonical_name}
        </button>
      ))}
    </PanelLateral>
  );
}
