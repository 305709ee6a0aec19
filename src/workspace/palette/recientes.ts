import { useEffect } from 'react';
import { traducir } from '../../i18n';
import { readJson, writeJson } from '../../platform/storage';
import { isRecord } from '../../records/isRecord';
import { normalizarNombre } from '../../records/names';
import type { WorkspaceNames } from '../../records/search';
import { estadoDeLugar, type Lugar } from '../navigation/place';
import type { SeccionDeResultado } from './buscar';
import type { FilaDePaleta } from './filas';
import {
  filaDeCanvas,
  filaDeClip,
  filaDeDocumento,
  filaDeEntidad,
  filaDeRecap,
} from './filasDeDatos';

/** Something that the person had open, by what its address calls it. */
export interface Visto {
  tipo: string;
  valor: string;
}

const MAXIMO = 6;
const clave = (workspaceId: string) => `qv_vistos_${workspaceId}`;

const esVisto = (value: unknown): value is Visto =>
  isRecord(value) && typeof value.tipo === 'string' && typeof value.valor === 'string';

export function vistosEn(workspaceId: string): Visto[] {
  const kept = readJson(clave(workspaceId));
  return Array.isArray(kept) ? kept.filter(esVisto) : [];
}

const esIgual = (a: Visto, b: Visto) => a.tipo === b.tipo && a.valor === b.valor;

/** What is open now: nobody has to find it again. */
let abierto: Visto | null = null;

/** Remembers on this device what the person opens. */
export function useVistos(workspaceId: string | null, lugar: Lugar): void {
  const { item } = estadoDeLugar(lugar);
  const canvas = lugar.seccion === 'canvas' ? lugar.abiertos.canvas : null;
  const tipo = item?.tipo ?? (canvas ? 'canvas' : null);
  const valor = String(item?.valor ?? canvas ?? '');
  useEffect(() => {
    abierto = tipo && { tipo, valor };
    if (!abierto || !workspaceId) return;
    const visto = abierto;
    // The one that is open now isn't shown.
    const antes = vistosEn(workspaceId).filter((each) => !esIgual(each, visto));
    writeJson(clave(workspaceId), [visto, ...antes].slice(0, MAXIMO + 1));
  }, [workspaceId, tipo, valor]);
}

type Carpeta = (id: number | null | undefined) => string | undefined;

/** To go back to, as long as nothing is searched for. */
export function recientes(
  names: WorkspaceNames,
  vistos: readonly Visto[],
  carpeta: Carpeta,
): SeccionDeResultado[] {
  const filas = vistos
    .filter((visto) => !abierto || !esIgual(visto, abierto))
    .flatMap((visto) => filaDe(visto, names, carpeta) ?? [])
    .slice(0, MAXIMO);
  return filas.length > 0 ? [{ titulo: traducir('Recientes'), filas }] : [];
}

function filaDe({ tipo, valor }: Visto, names: WorkspaceNames, carpeta: Carpeta) {
  const con = <Row extends { id: unknown }>(
    rows: readonly Row[],
    fila: (row: Row) => FilaDePaleta,
  ): FilaDePaleta | undefined => {
    const row = rows.find(({ id }) => String(id) === valor);
    return row && fila(row);
  };
  switch (tipo) {
    case 'doc':
      return con(names.documents, (documento) => filaDeDocumento(documento, carpeta));
    case 'canvas':
      return con(names.canvases, (canvas) => filaDeCanvas(canvas, carpeta));
    case 'recap':
      return con(names.meetings, filaDeRecap);
    case 'clip':
      return con(names.clips, filaDeClip);
    case 'entidad': {
      const nombre = normalizarNombre(valor);
      const isIt = (name: string) => normalizarNombre(name) === nombre;
      const entidad = names.entities.find(({ canonical_name }) => isIt(canonical_name));
      return entidad && filaDeEntidad(entidad);
    }
  }
  return undefined;
}
