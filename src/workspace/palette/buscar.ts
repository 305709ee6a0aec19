import { traducir } from '../../i18n';
import { empiezaPalabra, lugarDe, palabrasDe } from '../../records/search';
import { claveDeFila, type FilaDePaleta } from './filas';
import type { SeccionDeIndice } from './indice';

export interface SeccionDeResultado {
  titulo: string;
  filas: readonly FilaDePaleta[];
}

export interface Resultado {
  /** What was searched for. */
  texto: string;
  secciones: readonly SeccionDeResultado[];
  crear: readonly FilaDePaleta[];
  /** Nothing was found, so that creating comes first. */
  crearPrimero: boolean;
}

/** What the list shows, from top to bottom. */
export function enOrden({
  secciones,
  crear,
  crearPrimero,
}: Resultado): readonly SeccionDeResultado[] {
  if (crear.length === 0) return secciones;
  const seccionDeCrear = { titulo: traducir('Crear'), filas: crear };
  return crearPrimero ? [seccionDeCrear, ...secciones] : [...secciones, seccionDeCrear];
}

/** What the texts add to what the names gave. */
export function juntar(
  porNombre: readonly SeccionDeResultado[],
  porTexto: readonly SeccionDeResultado[],
): SeccionDeResultado[] {
  const vistas = new Set(porNombre.flatMap(({ filas }) => filas.map(claveDeFila)));
  const nuevas = porTexto
    .map(({ titulo, filas }) => ({
      titulo,
      filas: filas.filter((fila) => !vistas.has(claveDeFila(fila))),
    }))
    .filter(({ filas }) => filas.length > 0);
  return [...porNombre, ...nuevas];
}

/** How many rows a section shows. */
const MAXIMO = 5;

/** How well a name answers a query, the best first. */
const GRADOS = ['es', 'empieza', 'palabras', 'dentro'] as const;
type Grado = (typeof GRADOS)[number];

/** What holds all words of the query in its name: the best section first, and in each the best rows. */
export function buscarNombres(
  secciones: readonly SeccionDeIndice[],
  query: string,
): SeccionDeResultado[] {
  const palabras = palabrasDe(query);
  if (palabras.length === 0) return [];
  return secciones
    .map((seccion) => buscarEn(seccion, palabras, query))
    .filter(({ filas }) => filas.length > 0)
    .sort((a, b) => a.mejor - b.mejor);
}

function buscarEn(
  { titulo, entradas, todas }: SeccionDeIndice,
  palabras: readonly string[],
  query: string,
) {
  const halladas = GRADOS.map((): SeccionDeIndice['entradas'] => []);
  let total = 0;
  for (const entrada of entradas) {
    const grado = gradoDe(entrada.plegado, palabras);
    if (!grado) continue;
    total += 1;
    const iguales = halladas[GRADOS.indexOf(grado)];
    if (iguales && iguales.length < MAXIMO) iguales.push(entrada);
  }
  const filas = halladas
    .flat()
    .slice(0, MAXIMO)
    .map(({ fila }) => fila());
  if (todas && total > MAXIMO) {
    filas.push({
      kind: 'vertodas',
      id: todas,
      total,
      destinoPantalla: todas,
      texto: query.trim(),
      icono: 'todas',
    });
  }
  return { titulo, filas, mejor: halladas.findIndex(({ length }) => length > 0) };
}

function gradoDe(plegado: string, palabras: readonly string[]): Grado | null {
  let todasEmpiezan = true;
  for (const palabra of palabras) {
    const lugar = lugarDe(palabra, plegado);
    if (lugar < 0) return null;
    todasEmpiezan &&= empiezaPalabra(plegado, lugar);
  }
  const entera = `\n${palabras.join(' ')}`;
  if (plegado.includes(`${entera}\n`)) return 'es';
  if (plegado.includes(entera)) return 'empieza';
  return todasEmpiezan ? 'palabras' : 'dentro';
}
