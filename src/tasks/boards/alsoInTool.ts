import type { QueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { crearEnHerramienta, crearTareaEnTablero } from '../../backend/calls/boards';
import type { Token } from '../../backend/calls/request';
import { lecturaDeTablero } from '../../backend/lists';
import { traducir } from '../../i18n';
import { readText, writeText } from '../../platform/storage';
import type { EnHerramienta } from '../../records/outsideTools';
import { nombreDeHerramienta } from '../../taskPieces/tools';
import { avisar, mostrarError } from '../../ui/kit';
import { textoDeError } from '../../ui/textoDeError';

// New tasks of a board that somebody shares can also be created in its owner's tool, with the
// account that the user has there.

const keyOf = (boardId: string) => `qv_crear_en_herramienta_${boardId}`;

const isWanted = (boardId: string) => readText(keyOf(boardId)) === '1';

/** Creates a task in the board, and in the tool where that was asked for. */
export async function crearEnTablero(
  client: QueryClient,
  boardId: string,
  fields: Parameters<typeof crearTareaEnTablero>[1],
  token: Token,
) {
  const isAlso =
    isWanted(boardId) && lecturaDeTablero(client, boardId)?.crearEn?.estado === 'verificar';
  const task = await crearTareaEnTablero(boardId, fields, token);
  if (isAlso) void crearTambien(boardId, task.id, token);
  return task;
}

/** The tool takes its time: the task is there already. */
async function crearTambien(boardId: string, taskId: number, token: Token) {
  try {
    const outcome = await crearEnHerramienta(boardId, taskId, token);
    if (outcome) contar(outcome);
  } catch (error) {
    const motivo = textoDeError(error, '');
    mostrarError(traducir('Quedó sólo en Quorvanelle: {{motivo}}', { motivo }));
  }
}

function contar({ herramienta, ok, error }: EnHerramienta) {
  const nombre = nombreDeHerramienta(herramienta);
  if (ok) avisar(traducir('Creada también en {{nombre}}, con tu cuenta', { nombre }));
  else
    mostrarError(
      traducir('Quedó sólo en Quorvanelle: {{motivo}}', { motivo: traducir(error ?? '') }),
    );
}

export function useCrearTambien(boardId: string): [on: boolean, change: (on: boolean) => void] {
  const [on, setOn] = useState(() => isWanted(boardId));
  const change = (next: boolean) => {
    setOn(next);
    writeText(keyOf(boardId), next ? '1' : '0');
  };
  return [on, change];
}
