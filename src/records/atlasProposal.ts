/** A change that would put the atlas in order. Nothing happens until somebody agrees to it. */
export type PropuestaDeAtlas = {
  /** Tells the proposals of one answer apart. */
  clave: string;
  accion: 'fusionar' | 'confirmar' | 'borrar';
  entidad: EntidadPropuesta;
  /** With whom it would become one. */
  destino?: EntidadPropuesta;
  motivo: 'nombre' | 'alias' | 'menciones' | 'sin_uso';
  /** In how many things the entity appears. */
  fuentes: number;
};

export type EntidadPropuesta = { id: number; canonical_name: string; type: string };
