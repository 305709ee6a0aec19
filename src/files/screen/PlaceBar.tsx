import { traducir } from '../../i18n';
import { Breadcrumbs } from '../../items/header';
import { useFilesActions } from '../contexts';
import { KIND_FILTERS, type RowKind } from '../items/rowKind';
import styles from './FilesScreen.module.css';
import type { FilesLook } from './useFilesLook';

/** Where the person is, and the kinds of things that are there. */
export function PlaceBar({ look, kinds }: { look: FilesLook; kinds: Map<RowKind, number> }) {
  const { look: go } = useFilesActions();
  const { view, kind, setKind, path } = look;
  const offered = KIND_FILTERS.filter((each) => kinds.has(each.kind) || each.kind === kind);
  const hasChips = offered.length >= 2 || kind !== null;
  if (view === 'all' && !hasChips) return null;
  const here = path.at(-1);
  return (
    <div className={styles.bar}>
      <Breadcrumbs
        background="none"
        raiz={view === 'all' ? { name: 'Files' } : { name: 'Files', onClick: () => go('all') }}
        ancestors={path.slice(0, -1)}
        actual={
          view === 'unorganized'
            ? traducir('Sin carpeta')
            : here && (here.name || traducir('Sin título'))
        }
        onNavigate={go}
      />
      {hasChips && (
        <div className={styles.chips}>
          <button type="button" aria-pressed={kind === null} onClick={() => setKind(null)}>
            {traducir('Todo')}
          </button>
          {offered.map((each) => (
            <button
              key={each.kind}
              type="button"
              aria-pressed={kind === each.kind}
              onClick={() => setKind(kind === each.kind ? null : each.kind)}
            >
              {each.label()}
              <span>{kinds.get(each.kind) ?? 0}</span>
            </button>
          ))}
        </div>
      )}
    </div>
  );
}
