import { Clock, Newspaper } from 'lucide-react';
import { useRef, useState } from 'react';
import { traducir } from '../../i18n';
import { searchBy } from '../../records/search';
import { ItemDeMenu, PanelLateral, PanelPlegado, useAnchoRedimensionable } from '../../ui/kit';
import { useOverlay } from '../../ui/overlays';
import { SearchField } from '../../ui/SearchField';
import styles from './DigestsView.module.css';
import { PUNTOS } from './PuntoDePeriodo';
import { digestLabel, generadoEl, periodOf, tipoDeDigest } from './periods';
import { programarDigests } from './reports';
import type { Digests } from './useDigests';

const titulo = 'Digests';

interface PanelDeDigestsProps {
  digests: Digests;
  canSchedule: boolean;
}

/** Every digest there is. It opens over a choice and folds again with it. */
export function PanelDeDigests(props: PanelDeDigestsProps) {
  const [abierto, setAbierto] = useState(false);
  return abierto ? (
    <Panel {...props} onPlegar={() => setAbierto(false)} />
  ) : (
    <PanelPlegado title={titulo} icon={Newspaper} onExpand={() => setAbierto(true)} />
  );
}

interface PanelProps extends PanelDeDigestsProps {
  onPlegar: () => void;
}

const byText = searchBy<Digests['rows'][number]>((row) => [
  periodOf(tipoDeDigest(row)).label,
  digestLabel(row),
  row.report_date,
]);

function Panel({ digests, canSchedule, onPlegar }: PanelProps) {
  const { rows, report, isLoading, isError, elegir } = digests;
  const [search, setSearch] = useState('');
  const frame = useRef<HTMLDivElement>(null);
  useOverlay({ open: true, inside: frame, onClose: onPlegar });
  const ancho = useAnchoRedimensionable({
    storageKey: 'qv_digest_panel_width',
    min: 180,
    max: 420,
    defaultWidth: 230,
  });

  const found = rows
    .filter(byText(search))
    .map((row) => ({ row, tipo: tipoDeDigest(row), label: digestLabel(row) }))
    .sort((a, b) => writtenAt(b.row) - writtenAt(a.row));
  const nothing = isLoading
    ? traducir('Cargando…')
    : isError
      ? traducir('No se pudieron cargar los digests')
      : rows.length === 0
        ? traducir('Sin digests todavía')
        : traducir('Sin resultados');
  return (
    <div ref={frame} className={styles.panel}>
      <PanelLateral
        titulo={rows.length > 0 ? `${titulo} · ${rows.length}` : titulo}
        Icono={Newspaper}
        ancho={ancho.width}
        onAlternar={onPlegar}
        onAgrandar={ancho.onResizeMouseDown}
        cabecera={
          rows.length > 0 && (
            <SearchField
              clears
              value={search}
              label={traducir('Buscar…')}
              title={traducir('Buscar por fecha o tipo…')}
              onChange={setSearch}
            />
          )
        }
        pie={
          canSchedule && (
            <ItemDeMenu
              Icono={Clock}
              label={traducir('Programar digests')}
              onClick={() => {
                onPlegar();
                programarDigests();
              }}
            />
          )
        }
      >
        {found.length === 0 && <p className={styles.nothing}>{nothing}</p>}
        {found.map(({ row, tipo, label }) => (
          <ItemDeMenu
            key={row.report_id}
            Icono={PUNTOS[tipo]}
            label={label}
            sub={[
              periodOf(tipo).label,
              row.generated_at && `${traducir('Generado')} ${generadoEl(row)}`,
            ]
              .filter(Boolean)
              .join(' · ')}
            activa={row.report_id === report?.report_id}
            onClick={() => {
              elegir({ id: row.report_id });
              onPlegar();
            }}
          />
        ))}
      </PanelLateral>
    </div>
  );
}

const writtenAt = ({
  generated_at,
  report_date,
}: {
  generated_at?: string;
  report_date?: string;
}) => Date.parse(generated_at || report_date || '') || 0;
