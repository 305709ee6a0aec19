/** A change that would put the atlas in order. Nothing happens until somebody agrees to it. */
export type PropuestaDeAtlas = {
  /** Tells the proposals of one answer apart. */
  clave: string;
  accion: 'fusionar' | 'separar' | 'confirmar' | 'borrar';
  entidad: EntidadPropuesta;
  /** With whom it would become one. */
  destino?: EntidadPropuesta;
  /** The further name that would be an entity of its own. */
  alias?: string;
  motivo: 'juntas' | 'nombre' | 'alias' | 'menciones' | 'sin_uso';
  /** In how many things the entity appears, or the two names do. */
  fuentes: number;
};

export type EntidadPropuesta = { id: number; canonical_name: string; type: string };
