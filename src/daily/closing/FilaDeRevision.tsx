import { ChevronDown, TriangleAlert } from 'lucide-react';
import { type CSSProperties, memo, useState } from 'react';
import type { SimilarTask } from '../../backend/calls/tasks';
import { traducir } from '../../i18n';
import { addDays, isoDay } from '../../records/days';
import { conRelacionadas, entidadesDeTarea, relacionadas } from '../../records/taskRelations';
import { MarcaDelDiario } from '../../taskPieces/badges/ambiguity';
import { CampoDeFecha } from '../../taskPieces/editor/piezas';
import { type CambiosDeVinculos, VinculosDeTarea } from '../../taskPieces/editor/VinculosDeTarea';
import { Checkbox } from '../../ui/Field';
import { GrowingTextarea } from '../../ui/GrowingTextarea';
import { type Ancla, MenuDeOpciones } from '../../ui/kit';
import { useTheme } from '../../ui/theme';
import { ChipDeParecida } from './ChipDeParecida';
import styles from './FilaDeRevision.module.css';
import { ORDEN, RESPUESTAS_DE_DUENO, respuestaDe, TIPOS_DE_REVISION } from './kinds';
import type { Entrada } from './revision';
import type { CambiosDeEntradas } from './useEntradas';

interface FilaDeRevisionProps {
  entrada: Entrada;
  cambios: CambiosDeEntradas;
  workspaceId: string;
  parecidas: readonly SimilarTask[] | undefined;
}

export const faltaEntidad = (entrada: Entrada): boolean =>
  entrada.selected &&
  TIPOS_DE_REVISION[entrada.tipo].pideEntidad &&
  entidadesDeTarea(entrada).size === 0;

/** Something that the day left, to be kept or not, and put right before it is saved. */
export const FilaDeRevision = memo(
  ({ entrada, cambios, workspaceId, parecidas = [] }: FilaDeRevisionProps) => {
    const { id, tipo, title, selected, related_entities } = entrada;
    if (entrada.yaEsTarea) {
      return (
        <li className={styles.row}>
          <Checkbox checked disabled aria-label={title} onChange={() => {}}>
            {null}
          </Checkbox>
          <p className={styles.known}>
            {title} <small>{traducir('Ya es una tarea: queda como está')}</small>
          </p>
        </li>
      );
    }
    const vinculos: CambiosDeVinculos = {
      vincular: (dimension, { id: entity, canonical_name: name }) => {
        const items = [...relacionadas(entrada, dimension), { id: entity, name }];
        cambios.cambiar(id, { related_entities: conRelacionadas(entrada, dimension, items) });
      },
      desvincular: (dimension, item) => {
        const items = relacionadas(entrada, dimension).filter((each) => each.id !== item.id);
        cambios.cambiar(id, { related_entities: conRelacionadas(entrada, dimension, items) });
      },
    };
    return (
      <li className={styles.row} data-fuera={!selected || undefined}>
        <Checkbox
          checked={selected}
          aria-label={title}
          onChange={(on) => cambios.cambiar(id, { selected: on })}
        >
          {null}
        </Checkbox>
        {/* biome-ignore lint/a11y/useSemanticElements: a fieldset lays its lines out differently. */}
        <div role="group" aria-label={title} className={styles.body}>
          <div className={styles.line}>
            <GrowingTextarea
              className={styles.title}
              aria-label={traducir('Título')}
              rows={1}
              value={title}
              onChange={(event) => cambios.escribirTitulo(id, event.target.value)}
            />
            {tipo === 'task' && <MarcaDelDiario task={entrada} arreglo={null} />}
            <SelectorDeTipo entrada={entrada} cambios={cambios} />
          </div>
          {tipo !== 'def' && (
            <div className={styles.line}>
              <Fecha entrada={entrada} cambios={cambios} />
              {tipo === 'task' && <PreguntaDeDueno entrada={entrada} cambios={cambios} />}
            </div>
          )}
          <div className={styles.line}>
            <VinculosDeTarea
              workspaceId={workspaceId}
              contexto={{ title, relatedEntities: related_entities ?? null }}
              cambios={vinculos}
            />
            {faltaEntidad(entrada) && <FaltaEntidad />}
          </div>
          {tipo === 'task' && parecidas.length > 0 && (
            <div className={styles.line}>
              {parecidas.map((task) => (
                <ChipDeParecida key={task.id} task={task} />
              ))}
            </div>
          )}
        </div>
      </li>
    );
  },
);

type ParteDeFila = Pick<FilaDeRevisionProps, 'entrada' | 'cambios'>;

function SelectorDeTipo({ entrada: { id, tipo }, cambios }: ParteDeFila) {
  const [ancla, setAncla] = useState<Ancla | null>(null);
  const { isDark } = useTheme();
  const colorOf = (each: typeof tipo) => TIPOS_DE_REVISION[each].color[isDark ? 'dark' : 'light'];
  return (
    <>
      <button
        type="button"
        className={styles.kind}
        style={{ '--kind': colorOf(tipo) } as CSSProperties}
        title={traducir('Cambiar de qué es esto')}
        aria-haspopup="menu"
        onClick={({ currentTarget }) => setAncla(currentTarget.getBoundingClientRect())}
      >
        <i />
        {TIPOS_DE_REVISION[tipo].label}
        <ChevronDown size={11} aria-hidden="true" />
      </button>
      <MenuDeOpciones
        forma="lista"
        ancla={ancla}
        etiqueta={traducir('Cambiar de qué es esto')}
        onCerrar={() => setAncla(null)}
        acciones={ORDEN.map((each) => ({
          key: each,
          label: TIPOS_DE_REVISION[each].label,
          icono: <i className={styles.dot} style={{ background: colorOf(each) }} />,
          activo: each === tipo,
          onClick: () => each !== tipo && cambios.cambiarTipo(id, each),
        }))}
      />
    </>
  );
}

const ATAJOS = [1, 3, 7];

function Fecha({ entrada: { id, due_date }, cambios }: ParteDeFila) {
  const poner = (date: string | null) => cambios.cambiar(id, { due_date: date });
  return (
    <span className={styles.date}>
      <CampoDeFecha
        etiqueta={traducir('Fecha')}
        valor={due_date}
        vacio={traducir('Sin fecha')}
        onCambiar={poner}
      />
      {ATAJOS.map((days) => (
        <button key={days} type="button" onClick={() => poner(addDays(due_date ?? isoDay(), days))}>
          +{days}d
        </button>
      ))}
      {due_date && (
        <button
          type="button"
          title={traducir('Borrar fecha')}
          aria-label={traducir('Borrar fecha')}
          onClick={() => poner(null)}
        >
          ✕
        </button>
      )}
    </span>
  );
}

/** Whether it is the person's own to do: that decides what the plan reserves for it. */
function PreguntaDeDueno({ entrada, cambios }: ParteDeFila) {
  const chosen = respuestaDe(entrada);
  return (
    <fieldset className={styles.owner}>
      <legend>{traducir('¿Y esta?')}</legend>
      {RESPUESTAS_DE_DUENO.map(({ key, label, title, color, pone }) => (
        <button
          key={key}
          type="button"
          aria-pressed={key === chosen}
          title={title}
          style={{ '--answer': color } as CSSProperties}
          onClick={() => cambios.cambiar(entrada.id, pone)}
        >
          {label}
        </button>
      ))}
    </fieldset>
  );
}

function FaltaEntidad() {
  const why = traducir('Asociá al menos una persona, proyecto u organización para poder guardarlo');
  return (
    <span role="img" aria-label={why} title={why} className={styles.missing}>
      <TriangleAlert size={13} aria-hidden="true" />
    </span>
  );
}
