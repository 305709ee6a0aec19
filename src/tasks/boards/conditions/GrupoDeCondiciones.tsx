import { ChevronDown, GripVertical, Plus, X } from 'lucide-react';
import type { DragEvent, MouseEvent } from 'react';
import { traducir } from '../../../i18n';
import {
  esHoja,
  type GrupoDeCondicion,
  type HojaDeCondicion,
  type NodoDeCondicion,
} from '../../../records/conditions';
import type { Opcion } from '../../../ui/ListaDeOpciones';
import { SelectorDeOpciones } from '../../../ui/SelectorDeOpciones';
import { useTheme } from '../../../ui/theme';
import styles from './EditorDeCondiciones.module.css';
import type { Lugar } from './tree';

export interface Marca {
  id: string;
  lugar: Lugar;
}

export interface CambiosDeCondicion {
  cambiarOp: (group: string, op: GrupoDeCondicion['op']) => void;
  quitar: (id: string) => void;
  elegir: (leaf: string, clave: string) => void;
  agregarHoja: (group: string) => void;
  agregarGrupo: (group: string) => void;
}

interface Arrastre {
  arrastrado: string | null;
  /** Where the dragged row would go. */
  marca: Marca | null;
  empezar: (id: string) => void;
  sobre: (mark: Marca) => void;
  soltar: (mark: Marca) => void;
  terminar: () => void;
}

interface GrupoDeCondicionesProps {
  grupo: GrupoDeCondicion;
  nivel: number;
  candidatas: Opcion<string>[];
  cambios: CambiosDeCondicion;
  arrastre: Arrastre;
}

/** The buttons nest this deep; by dragging one gets deeper. */
const MOST_NESTED = 2;

export function GrupoDeCondiciones(props: GrupoDeCondicionesProps) {
  const { grupo, nivel, cambios, arrastre } = props;
  const { arrastrado, marca } = arrastre;
  const { id } = grupo;
  /** What it adds stands above the button, which so stays in sight. */
  const agregar = (add: (group: string) => void) => (event: MouseEvent) => {
    const button = event.currentTarget;
    add(id);
    requestAnimationFrame(() => button.scrollIntoView({ block: 'nearest' }));
  };
  return (
    <div
      className={styles.group}
      data-anidado={nivel > 0 || undefined}
      data-dentro={(marca?.id === id && marca.lugar === 'dentro') || undefined}
      {...zonaDe(arrastrado, arrastre, () => ({ id, lugar: 'dentro' }))}
    >
      {grupo.hijos.map((node, index) => (
        <Fila key={node.id} {...props} node={node} index={index} />
      ))}
      <div className={styles.actions}>
        <button type="button" onClick={agregar(cambios.agregarHoja)}>
          <Plus size={12} aria-hidden="true" />
          {traducir('Condición')}
        </button>
        {nivel < MOST_NESTED && (
          <button type="button" onClick={agregar(cambios.agregarGrupo)}>
            <Plus size={12} aria-hidden="true" />
            {traducir('Grupo')}
          </button>
        )}
      </div>
    </div>
  );
}

/** Takes the dragged row, and keeps it from the groups around. */
function zonaDe(
  arrastrado: string | null,
  { sobre, soltar }: Arrastre,
  markAt: (event: DragEvent<HTMLElement>) => Marca,
) {
  if (!arrastrado) return {};
  const handle = (act: (mark: Marca) => void) => (event: DragEvent<HTMLElement>) => {
    event.preventDefault();
    event.stopPropagation();
    act(markAt(event));
  };
  return { onDragOver: handle(sobre), onDrop: handle(soltar) };
}

interface FilaProps extends GrupoDeCondicionesProps {
  node: NodoDeCondicion;
  index: number;
}

function Fila({ node, index, ...rest }: FilaProps) {
  const { grupo, nivel, candidatas, cambios, arrastre } = rest;
  const { arrastrado, marca } = arrastre;
  const remove = esHoja(node) ? traducir('Quitar') : traducir('Quitar el grupo');
  return (
    <div
      className={styles.row}
      data-suelta="condicion"
      data-arrastrada={arrastrado === node.id || undefined}
      data-marca={marca?.id === node.id ? marca.lugar : undefined}
      {...zonaDe(arrastrado, arrastre, ({ currentTarget, clientY }) => {
        const { top, height } = currentTarget.getBoundingClientRect();
        return { id: node.id, lugar: clientY < top + height / 2 ? 'antes' : 'despues' };
      })}
    >
      {/* biome-ignore lint/a11y/noStaticElementInteractions: it is only dragged. */}
      <span
        className={styles.grip}
        data-arrastra="condicion"
        draggable
        title={traducir('Arrastrá para mover o anidar')}
        onDragStart={({ currentTarget, dataTransfer }) => {
          const row = currentTarget.parentElement;
          if (row) dataTransfer.setDragImage(row, 24, 14);
          dataTransfer.effectAllowed = 'move';
          dataTransfer.setData('text/plain', node.id);
          // The picture is taken of the row as it is now.
          setTimeout(() => arrastre.empezar(node.id));
        }}
        onDragEnd={arrastre.terminar}
      >
        <GripVertical size={13} aria-hidden="true" />
      </span>
      <Union index={index} op={grupo.op} onCambiar={(op) => cambios.cambiarOp(grupo.id, op)} />
      {esHoja(node) ? (
        <Hoja hoja={node} candidatas={candidatas} onElegir={(id) => cambios.elegir(node.id, id)} />
      ) : (
        <GrupoDeCondiciones {...rest} grupo={node} nivel={nivel + 1} />
      )}
      <button
        type="button"
        className={styles.remove}
        aria-label={remove}
        title={remove}
        onClick={() => cambios.quitar(node.id)}
      >
        <X size={13} aria-hidden="true" />
      </button>
    </div>
  );
}

interface UnionProps {
  index: number;
  op: GrupoDeCondicion['op'];
  onCambiar: (op: GrupoDeCondicion['op']) => void;
}

/** How a condition goes with those before it: the same within a group. */
function Union({ index, op, onCambiar }: UnionProps) {
  const word = op === 'all' ? traducir('y') : traducir('o');
  if (index !== 1) {
    return <span className={styles.joint}>{index === 0 ? traducir('Donde') : word}</span>;
  }
  return (
    <button
      type="button"
      className={styles.joint}
      title={traducir('Cambia cómo se combinan TODAS las condiciones de este grupo')}
      onClick={() => onCambiar(op === 'all' ? 'any' : 'all')}
    >
      {word}
      <ChevronDown size={10} aria-hidden="true" />
    </button>
  );
}

interface HojaProps {
  hoja: HojaDeCondicion;
  candidatas: Opcion<string>[];
  onElegir: (id: string) => void;
}

function Hoja({ hoja, candidatas, onElegir }: HojaProps) {
  const { theme } = useTheme();
  return (
    <SelectorDeOpciones
      theme={theme}
      opciones={candidatas}
      valor={hoja.clave}
      placeholder={hoja.clave ?? traducir('Elegí una entidad…')}
      textoVacio={traducir('Nada acá')}
      anchoMenu={300}
      alto={30}
      maximo={200}
      onChange={(id) => id && onElegir(id)}
    />
  );
}
