import { useState } from 'react';
import { crearTareaEnTablero, type EnHerramienta } from '../../backend/calls/boards';
import type { Token } from '../../backend/calls/request';
import { lecturaDeTablero } from '../../backend/lists';
import { traducir } from '../../i18n';
import { readText, writeText } from '../../platform/storage';
import { nombreDeHerramienta } from '../../taskPieces/tools';
import { avisar, mostrarError } from '../../ui/kit';

// New tasks of a board that somebody shares can also be created in its owner's tool, with the
// account that the user has there.

const keyOf = (boardId: string) => `qv_crear_en_herramienta_${boardId}`;

const isWanted = (boardId: string) => readText(keyOf(boardId)) === '1';

/** Creates a task in the board, and in the tool where that was asked for. */
export async function crearEnTablero(
  boardId: string,
  fields: Parameters<typeof crearTareaEnTablero>[1],
  token: Token,
) {
  const isAlso = isWanted(boardId) && lecturaDeTablero(boardId)?.crearEn?.estado === 'verificar';
  const also = isAlso ? { crear_en_herramienta: true as const } : {};
  const task = await crearTareaEnTablero(boardId, { ...fields, ...also }, token);
  if (task.enHerramienta) contar(task.enHerramienta);
  return task;
}

function contar({ herramienta, ok, error }: EnHerramienta) {
  const nombre = nombreDeHerramienta(herramienta);
  if (ok) avisar(traducir('Creada también en {{nombre}}, con tu cuenta', { nombre }));
  else mostrarError(traducir('Quedó sólo en Quorvanelle: {{motivo}}', { motivo: error ?? '' }));
}

export function useCrearTambien(boardId: string): [on: boolean, change: (on: boolean) => void] {
  const [on, setOn] = useState(() => isWanted(boardId));
  const change = (next: boolean) => {
    setOn(next);
    writeText(keyOf(boardId), next ? '1' : '0');
  };
  return [on, change];
}
