import { traducir } from '../../i18n';
import type { KnowledgeEntity } from '../../records/entity';
import { empiezaPalabra, LETRA, plegar } from '../../records/search';
import type { FilaDeCrear } from './filas';
import type { Indice } from './indice';

/** What can be made out of a text, if there is any. */
export const filasDeCrear = (query: string, entidades?: Indice['entidades']): FilaDeCrear[] =>
  query.trim() ? creacionesDe(query, entidades) : [];

export function creacionesDe(query: string, entidades: Indice['entidades'] = []): FilaDeCrear[] {
  const text = query.trim();
  const entidad = entidadEn(text, entidades);
  return [
    {
      kind: 'create',
      id: 'task',
      action: 'task',
      title: traducir('Nueva tarea'),
      subtitle: text,
      text,
      icono: 'task',
      entidad,
      destino: entidad?.canonical_name,
    },
    {
      kind: 'create',
      id: 'daily',
      action: 'daily',
      title: traducir('Línea en la nota de hoy'),
      subtitle: text,
      text,
      icono: 'note',
    },
    {
      kind: 'create',
      id: 'doc',
      action: 'doc',
      title: traducir('Nuevo documento'),
      subtitle: text,
      text,
      icono: 'doc',
    },
  ];
}

/** Who or what a text names; of several, the longest name. */
function entidadEn(text: string, entidades: Indice['entidades']): KnowledgeEntity | undefined {
  const plegado = plegar(text);
  let mejor: Indice['entidades'][number] | undefined;
  for (const candidata of entidades) {
    const { length } = candidata.plegado;
    if (length < 3 || length <= (mejor?.plegado.length ?? 0)) continue;
    if (nombra(plegado, candidata.plegado)) mejor = candidata;
  }
  return mejor?.entidad;
}

function nombra(texto: string, nombre: string): boolean {
  const lugar = texto.indexOf(nombre);
  return (
    lugar >= 0 && empiezaPalabra(texto, lugar) && !LETRA.test(texto.charAt(lugar + nombre.length))
  );
}
