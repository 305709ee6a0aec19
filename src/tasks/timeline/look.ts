import type { CSSProperties } from 'react';
import type { ScreenTask } from '../../records/task';
import { type EstadoDeTarea, esProvisoria, estadoDeTarea } from '../../records/task';
import { esSoloLectura } from '../../records/taskReadOnly';
import { COLOR_BACKLOG, COLOR_PROVISORIA, STATUS_CONFIG } from '../../taskPieces/states';

export type EstadoEnTimeline = EstadoDeTarea | 'ghost';

export const estadoEnTimeline = (task: ScreenTask): EstadoEnTimeline =>
  esProvisoria(task) ? 'ghost' : estadoDeTarea(task);

const COLORES: Record<EstadoEnTimeline, string> = {
  ...(Object.fromEntries(STATUS_CONFIG.map(({ key, color }) => [key, color])) as Record<
    EstadoDeTarea,
    string
  >),
  backlog: COLOR_BACKLOG,
  ghost: COLOR_PROVISORIA,
};

/** A value for a style sheet. */
export const colorDeEstado = (estado: EstadoEnTimeline): string => COLORES[estado];

export const conColor = (color: string, style: CSSProperties = {}): CSSProperties =>
  ({ ...style, '--propio': color }) as CSSProperties;

/** Its dates can't be changed here. */
export const estaTrabada = (task: ScreenTask): boolean => esSoloLectura(task) || esProvisoria(task);
