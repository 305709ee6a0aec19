import { Shapes, Trash2 } from 'lucide-react';
import { useMemo, useState } from 'react';
import type { useRows } from '../../backend/lists';
import { useMayIn } from '../../backend/workspace';
import { traducir } from '../../i18n';
import { ChosenBar } from '../../items/ChosenBar';
import { documentMenuItems } from '../../items/menu';
import { SortSwitch } from '../../items/sorting/SortSwitch';
import { nextSort, readSort, sorted } from '../../items/sorting/sorting';
import { readText, writeText } from '../../platform/storage';
import type { Canvas } from '../../records/canvas';
import type { Document } from '../../records/document';
import { searchBy } from '../../records/search';
import { BotonCompartidosDeBarra } from '../../sharing';
import { IconButton } from '../../ui/Button';
import { CreateMenuButton } from '../../ui/CreateMenuButton';
import { dragByTouch } from '../../ui/drag';
import {
  EstadoVacio,
  MenuDeOpciones,
  NoSePudoLeer,
  PanelLateral,
  useAnchoRedimensionable,
  useToggleGuardado,
} from '../../ui/kit';
import { SearchField } from '../../ui/SearchField';
import { Spinner } from '../../ui/Spinner';
import type { useCanvasChanges } from '../useCanvasChanges';
import styles from './CanvasList.module.css';
import { CanvasListRow } from './CanvasListRow';

interface CanvasListProps {
  workspaceId: string;
  list: ReturnType<typeof useRows<Canvas>>;
  documents: readonly Document[];
  openId: number | null;
  /** There is no room beside what is open. */
  isNarrow: boolean;
  changes: ReturnType<typeof useCanvasChanges>;
  onOpen: (id: number) => void;
  onCreate: () => Promise<unknown>;
  onMove: (canvas: Canvas) => void;
  onRemove: (canvases: Canvas[]) => void;
  onTrash: () => void;
}

const SORT_KEY = 'qv_canvas_sort';

/** The canvases of the workspace, beside the one that is open. */
export function CanvasList({
  workspaceId,
  list,
  documents,
  openId,
  isNarrow,
  changes,
  ...on
}: CanvasListProps) {
  const { width, onResizeMouseDown } = useAnchoRedimensionable({
    storageKey: 'qv_canvas_left_width',
  });
  const [isFolded, toggle] = useToggleGuardado('qv_canvas_list_collapsed', false, openId === null);
  const canWrite = useMayIn(workspaceId, 'write');
  const [search, setSearch] = useState('');
  const [sort, setSort] = useState(() => readSort(readText(SORT_KEY)));
  const [chosen, setChosen] = useState<ReadonlySet<number>>(new Set());
  const [menu, setMenu] = useState<{ canvas: Canvas; x: number; y: number } | null>(null);
  const [renaming, setRenaming] = useState<number | null>(null);
  const [isCreating, setCreating] = useState(false);

  const visible = useMemo(
    () => sorted(list.rows.filter(byName(search)), sort),
    [list.rows, search, sort],
  );
  const marked = visible.filter(({ id }) => chosen.has(id));
  const parents = useMemo(() => new Map(documents.map(({ id, name }) => [id, name])), [documents]);

  const create = async () => {
    setCreating(true);
    await on.onCreate().finally(() => setCreating(false));
  };
  const press = (canvas: Canvas, adds: boolean) => {
    const next = new Set(adds ? chosen : []);
    if (adds && !next.delete(canvas.id)) next.add(canvas.id);
    setChosen(next);
    if (!adds) on.onOpen(canvas.id);
  };

  if (isNarrow && openId !== null) return null;
  return (
    <PanelLateral
      titulo="Canvas"
      Icono={Shapes}
      cerrada={isFolded && !isNarrow}
      onAlternar={isNarrow ? undefined : toggle}
      cubre={isNarrow}
      ancho={width}
      onAgrandar={onResizeMouseDown}
      acciones={
        canWrite && (
          <CreateMenuButton
            title={traducir('Nuevo canvas')}
            disabled={isCreating}
            onClick={create}
          />
        )
      }
      cabecera={
        <>
          <SearchField
            clears
            value={search}
            label={traducir('Buscar canvas…')}
            onChange={setSearch}
          />
          {marked.length > 0 ? (
            <ChosenBar
              texto={
                marked.length === 1
                  ? traducir('1 seleccionado')
                  : traducir('{{n}} seleccionados', { n: marked.length })
              }
              onCancel={() => setChosen(new Set())}
              onRemove={() => on.onRemove(marked)}
            />
          ) : (
            <SortSwitch
              sort={sort}
              onSort={(field) => {
                const next = nextSort(sort, field, 'desc');
                writeText(SORT_KEY, next);
                setSort(next);
              }}
            />
          )}
        </>
      }
      pie={
        <>
          <BotonCompartidosDeBarra workspaceId={workspaceId} />
          <IconButton label={traducir('Papelera (elementos eliminados)')} onClick={on.onTrash}>
            <Trash2 size={15} />
          </IconButton>
        </>
      }
    >
      <Missing
        list={list}
        isSearching={search.trim() !== ''}
        count={visible.length}
        canWrite={canWrite}
      />
      <ul ref={dragByTouch} className={styles.rows}>
        {visible.map((canvas) => (
          <CanvasListRow
            key={canvas.id}
            canvas={canvas}
            workspaceId={workspaceId}
            parent={parents.get(canvas.parent_document_id ?? 0)}
            isOpen={canvas.id === openId}
            isChosen={chosen.has(canvas.id)}
            isRenaming={canvas.id === renaming}
            onRename={(name) => {
              setRenaming(null);
              if (name && name !== canvas.name) void changes.rename(canvas, name);
            }}
            onPress={press}
            onMenu={(x, y) => setMenu({ canvas, x, y })}
          />
        ))}
      </ul>
      {menu && (
        <MenuDeOpciones
          ancla={menu}
          forma="lista"
          etiqueta={traducir('Opciones del canvas')}
          onCerrar={() => setMenu(null)}
          acciones={documentMenuItems({
            on: {
              abrir: () => on.onOpen(menu.canvas.id),
              ...(canWrite &&
                !menu.canvas.shared && {
                  renombrar: () => setRenaming(menu.canvas.id),
                  moverACarpeta: () => on.onMove(menu.canvas),
                  duplicar: () => changes.duplicate(menu.canvas),
                  eliminar: () => on.onRemove([menu.canvas]),
                }),
            },
          })}
        />
      )}
    </PanelLateral>
  );
}

const byName = searchBy<Canvas>(({ name }) => [name]);

/** What stands in place of the rows. */
function Missing({
  list,
  isSearching,
  count,
  canWrite,
}: Pick<CanvasListProps, 'list'> & { isSearching: boolean; count: number; canWrite: boolean }) {
  if (list.estado === 'fallo') {
    const texto = traducir('No se pudieron leer los canvas.');
    return <NoSePudoLeer texto={texto} error={list.error} onReintentar={list.refetch} />;
  }
  if (count > 0) return null;
  if (list.estado === 'cargando') {
    return (
      <div className={styles.missing}>
        <Spinner label={traducir('Cargando…')} />
      </div>
    );
  }
  return isSearching ? (
    <EstadoVacio
      title={traducir('Sin resultados')}
      subtitle={traducir('No se encontraron canvas con ese término.')}
    />
  ) : (
    <EstadoVacio
      icon={<Shapes size={28} strokeWidth={1.5} aria-hidden="true" />}
      title={traducir('Sin canvas')}
      subtitle={canWrite ? traducir('Creá uno con el botón +') : undefined}
    />
  );
}
