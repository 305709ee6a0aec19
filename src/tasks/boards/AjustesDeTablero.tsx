import { type ReactNode, useCallback, useEffect, useRef } from 'react';
import { traducir } from '../../i18n';
import {
  DIMENSION_DE_VISTA,
  DIMENSIONES,
  type Dimension,
  LAYOUTS_POR_VISTA,
  type LayoutDeTareas,
  normalizarColumnas,
  ofreceColumnas,
  ofreceFila,
  ofreceRecorte,
  ofreceSubgrupo,
  type Subnivel,
  type Tablero,
  type VistaDeTareas,
  vistasDeLayout,
} from '../../records/board';
import { tipoDeCondicion } from '../../records/conditions';
import { BotonMarca } from '../../taskPieces/editor/piezas';
import type { Opcion } from '../../ui/ListaDeOpciones';
import { SelectorDeOpciones } from '../../ui/SelectorDeOpciones';
import { Switch } from '../../ui/Switch';
import { useTheme } from '../../ui/theme';
import {
  CHIPS_DE_ESTADO,
  LAYOUTS,
  opcionesSubnivel,
  SUBNIVEL_META,
  VIEWS_BY_ENTITY,
  VIEWS_MAIN,
  vistaDe,
} from '../model/vocabulary';
import { useTasksData } from '../screen/contexts';
import { ColumnasFijas } from './ColumnasFijas';
import { useCandidatas } from './conditions/candidates';
import { EditorDeCondiciones } from './conditions/EditorDeCondiciones';
import { type EntidadElegida, elegida, entidadesDe, opcionesDe, valorDe } from './entityOptions';
import styles from './PanelDeTableros.module.css';

interface AjustesDeTableroProps {
  tablero: Tablero;
  onCambiar: (change: Partial<Tablero>) => void;
}

interface TodosLosAjustesProps extends AjustesDeTableroProps {
  /** It was made just now: the name comes first. */
  porNombrar: boolean;
}

/** Everything that a saved board is. */
export function AjustesDeTablero({ tablero, porNombrar, onCambiar }: TodosLosAjustesProps) {
  const name = useRef<HTMLInputElement>(null);
  useEffect(() => {
    if (porNombrar) name.current?.select();
  }, [porNombrar]);
  const { entidades, tareas } = useTasksData();
  const candidatas = useCandidatas(entidades, tareas);
  const tipoDe = useCallback(
    (id: string) => {
      const entity = entidades.find((each) => String(each.id) === id);
      return entity ? tipoDeCondicion(entity.type ?? entity.entity_type) : null;
    },
    [entidades],
  );
  const { vista, condiciones } = tablero;
  const dimension = DIMENSION_DE_VISTA[vista];
  const options = (each: Dimension) =>
    opcionesDe(
      each,
      entidadesDe(entidades, each).map(({ id, canonical_name: name }) => ({ id, name })),
    );
  return (
    <div className={styles.settings}>
      <div>
        <input
          ref={name}
          className={styles.name}
          aria-label={traducir('Nombre del tablero')}
          placeholder={traducir('Nombre del tablero')}
          value={tablero.nombre}
          onChange={(event) => onCambiar({ nombre: event.target.value })}
        />
        <small>{traducir('Es lo que vas a ver en el desplegable de la barra.')}</small>
      </div>

      <Seccion titulo={traducir('Visualización')}>
        <Layouts tablero={tablero} onCambiar={onCambiar} />
      </Seccion>
      <Seccion
        titulo={traducir('Agrupar por')}
        ayuda={traducir('Lo que arma las columnas (o las filas).')}
      >
        <Vistas tablero={tablero} onCambiar={onCambiar} />
      </Seccion>

      {ofreceSubgrupo(tablero) && (
        <Seccion
          titulo={traducir('Adentro de cada fila')}
          ayuda={traducir('Cómo se parte cada fila por dentro. Sólo en Gantt.')}
        >
          <div className={styles.chips}>
            {(['ninguno', ...opcionesSubnivel(vista)] satisfies Subnivel[]).map((key) => {
              const { label, Icono } = SUBNIVEL_META[key];
              return (
                <BotonMarca
                  key={key}
                  label={label}
                  icono={<Icono size={13} />}
                  activa={tablero.subgrupo === key}
                  onCambiar={() => onCambiar({ subgrupo: key })}
                />
              );
            })}
          </div>
        </Seccion>
      )}
      {dimension && ofreceFila(tablero) && (
        <Seccion
          titulo={vistaDe(vista).unaSola ?? ''}
          ayuda={traducir('El tablero abre mirando sólo esa fila.')}
        >
          <Entidad
            opciones={options(dimension)}
            valor={valorDe(tablero.fila && { dim: dimension, id: tablero.fila.id })}
            vacio={traducir('Todas')}
            onCambiar={(chosen) =>
              onCambiar({ fila: chosen && { id: chosen.id, nombre: chosen.nombre } })
            }
          />
        </Seccion>
      )}
      {ofreceRecorte(tablero) && (
        <Seccion
          titulo={traducir('Acotar a')}
          ayuda={traducir(
            'Saca de la vista lo que no sea de esa entidad. Las columnas no se mueven.',
          )}
        >
          <Entidad
            opciones={DIMENSIONES.flatMap(options)}
            valor={valorDe(tablero.recorte)}
            vacio={traducir('Todo')}
            onCambiar={(chosen) => onCambiar({ recorte: chosen })}
          />
        </Seccion>
      )}
      {dimension && ofreceColumnas(tablero) && (
        <Seccion
          titulo={`${traducir('Columnas fijas')} · ${vistaDe(vista).label}`}
          ayuda={traducir('Las que se ven siempre, aunque no tengan ni una tarea.')}
        >
          <ColumnasFijas
            entidades={entidadesDe(entidades, dimension)}
            columnas={normalizarColumnas(tablero.columnas)}
            onCambiar={(columnas) => onCambiar({ columnas })}
          />
        </Seccion>
      )}

      <Seccion
        titulo={traducir('Cómo abre')}
        ayuda={traducir(
          'El arranque: esto se puede seguir tocando arriba sin salirte del tablero.',
        )}
      >
        <Estados tablero={tablero} grupo="acotar" onCambiar={onCambiar} />
        <small>
          {vista === 'status'
            ? traducir('En el tablero por estado estos tres no son tareas de más: son la columna.')
            : traducir('Éstos SUMAN lo que por defecto no se lista.')}
        </small>
        <Estados tablero={tablero} grupo="sumar" onCambiar={onCambiar} />
      </Seccion>
      <Seccion
        titulo={traducir('Condiciones')}
        ayuda={traducir('Qué tareas entran, combinando entidades con Y y O.')}
      >
        <EditorDeCondiciones
          condiciones={condiciones}
          candidatas={candidatas}
          tipoDe={tipoDe}
          onCambiar={(next) => onCambiar({ condiciones: next })}
          textoVacio={traducir('Sin condiciones: el tablero muestra todas las tareas del espacio.')}
        />
      </Seccion>
    </div>
  );
}

interface SeccionProps {
  titulo: string;
  ayuda?: string;
  children: ReactNode;
}

const Seccion = ({ titulo, ayuda, children }: SeccionProps) => (
  <section className={styles.section}>
    <h3>{titulo}</h3>
    {ayuda && <p>{ayuda}</p>}
    {children}
  </section>
);

/** The view stays where it can be drawn so. */
function Layouts({ tablero: { vista, layout }, onCambiar }: AjustesDeTableroProps) {
  const viewFor = (wanted: LayoutDeTareas): VistaDeTareas =>
    LAYOUTS_POR_VISTA[vista].includes(wanted) ? vista : (vistasDeLayout(wanted)[0] ?? vista);
  return (
    <div className={styles.segments}>
      {(Object.keys(LAYOUTS) as LayoutDeTareas[]).map((key) => {
        const { label, ayuda, Icono } = LAYOUTS[key];
        return (
          <button
            key={key}
            type="button"
            aria-pressed={key === layout}
            title={ayuda}
            onClick={() => onCambiar({ layout: key, vista: viewFor(key) })}
          >
            <Icono size={16} aria-hidden="true" />
            <b>{label}</b>
            <small>{ayuda}</small>
          </button>
        );
      })}
    </div>
  );
}

function Vistas({ tablero: { vista, layout }, onCambiar }: AjustesDeTableroProps) {
  const chips = (views: typeof VIEWS_MAIN) => (
    <div className={styles.chips}>
      {views.map(({ key, label, Icono }) => {
        const [first = 'list'] = LAYOUTS_POR_VISTA[key];
        const keeps = LAYOUTS_POR_VISTA[key].includes(layout);
        const note = keeps ? '' : ` · ${traducir('pasa a')} ${LAYOUTS[first].label}`;
        return (
          <BotonMarca
            key={key}
            label={`${label}${note}`}
            icono={<Icono size={13} />}
            activa={key === vista}
            onCambiar={() => onCambiar({ vista: key, layout: keeps ? layout : first })}
          />
        );
      })}
    </div>
  );
  return (
    <>
      <small>{traducir('Por momento y estado')}</small>
      {chips(VIEWS_MAIN)}
      <small>{traducir('Por entidad del Atlas')}</small>
      {chips(VIEWS_BY_ENTITY)}
    </>
  );
}

interface EstadosProps extends AjustesDeTableroProps {
  grupo: 'acotar' | 'sumar';
}

const Estados = ({ tablero: { estados }, grupo, onCambiar }: EstadosProps) => (
  <div className={styles.switches}>
    {CHIPS_DE_ESTADO.filter((chip) => chip.grupo === grupo).map(
      ({ key, label, ayuda, Icono, color }) => (
        <label key={key} className={styles.setting}>
          <span style={{ color: estados[key] ? color : undefined }} className={styles.tile}>
            <Icono size={14} aria-hidden="true" />
          </span>
          <span>
            <b>{label}</b>
            <small>{ayuda}</small>
          </span>
          <Switch
            label={label}
            checked={estados[key]}
            onChange={(on) => onCambiar({ estados: { ...estados, [key]: on } })}
          />
        </label>
      ),
    )}
  </div>
);

interface EntidadProps {
  opciones: Opcion<string>[];
  valor: string | null;
  vacio: string;
  onCambiar: (chosen: EntidadElegida | null) => void;
}

function Entidad({ opciones, valor, vacio, onCambiar }: EntidadProps) {
  const { theme } = useTheme();
  return (
    <SelectorDeOpciones
      theme={theme}
      opciones={opciones}
      valor={valor}
      vacio={{ label: vacio }}
      umbral={4}
      maximo={200}
      alto={34}
      anchoMenu={320}
      onChange={(chosen) => onCambiar(elegida(chosen, opciones))}
    />
  );
}
