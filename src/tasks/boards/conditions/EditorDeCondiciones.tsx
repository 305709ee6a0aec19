import { useMemo, useState } from 'react';
import {
  type CondicionDeTablero,
  esHoja,
  type NodoDeCondicion,
  nuevaHoja,
  nuevoGrupo,
  opDeSubgrupo,
} from '../../../records/conditions';
import type { Opcion } from '../../../ui/ListaDeOpciones';
import styles from './EditorDeCondiciones.module.css';
import { type CambiosDeCondicion, GrupoDeCondiciones, type Marca } from './GrupoDeCondiciones';
import { mapearCondiciones, moverNodo } from './tree';

interface EditorDeCondicionesProps {
  condiciones: CondicionDeTablero;
  /** What a condition can name. */
  candidatas: Opcion<string>[];
  /** The kind of an entity, by its id. */
  tipoDe: (id: string) => string | null;
  onCambiar: (conditions: CondicionDeTablero) => void;
  /** Says what no conditions mean. */
  textoVacio: string;
}

/** Which tasks enter a board: conditions in groups, of which all or any must hold. */
export function EditorDeCondiciones({
  condiciones,
  candidatas,
  tipoDe,
  onCambiar,
  textoVacio,
}: EditorDeCondicionesProps) {
  const [dragged, setDragged] = useState<string | null>(null);
  const [mark, setMark] = useState<Marca | null>(null);

  const cambios = useMemo((): CambiosDeCondicion => {
    const change = (id: string, to: (node: NodoDeCondicion) => NodoDeCondicion | null) =>
      onCambiar(mapearCondiciones(condiciones, (node) => (node.id === id ? to(node) : node)));
    const append = (id: string, child: (op: 'all' | 'any') => NodoDeCondicion) =>
      change(id, (node) =>
        esHoja(node) ? node : { ...node, hijos: [...node.hijos, child(node.op)] },
      );
    return {
      cambiarOp: (id, op) => change(id, (node) => (esHoja(node) ? node : { ...node, op })),
      quitar: (id) => change(id, () => null),
      elegir: (id, clave) => change(id, (node) => ({ ...node, clave, tipo: tipoDe(clave) })),
      agregarHoja: (id) => append(id, () => nuevaHoja()),
      agregarGrupo: (id) => append(id, (op) => nuevoGrupo(opDeSubgrupo(op), [nuevaHoja()])),
    };
  }, [condiciones, onCambiar, tipoDe]);

  const end = () => {
    setDragged(null);
    setMark(null);
  };
  return (
    <div className={styles.editor}>
      {condiciones.raiz.hijos.length === 0 && <p className={styles.empty}>{textoVacio}</p>}
      <GrupoDeCondiciones
        grupo={condiciones.raiz}
        nivel={0}
        candidatas={candidatas}
        cambios={cambios}
        arrastre={{
          arrastrado: dragged,
          marca: mark,
          empezar: setDragged,
          sobre: (next) =>
            setMark((now) => (now?.id === next.id && now.lugar === next.lugar ? now : next)),
          soltar({ id, lugar }) {
            if (dragged) onCambiar(moverNodo(condiciones, dragged, id, lugar));
            end();
          },
          terminar: end,
        }}
      />
    </div>
  );
}
