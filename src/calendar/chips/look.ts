import type { CSSProperties } from 'react';
import { esProvisoria, type ScreenTask } from '../../records/task';
import { COLOR_PROVISORIA, URGENCY_CONFIG } from '../../taskPieces/states';
import { coloresDeEtiqueta, mezclar, oscurecerHastaContraste } from '../../ui/colours';
import { useTheme } from '../../ui/theme';
import { useLayersShown } from '../contexts';

const known = new Map<string, CSSProperties>();

/**
 * A colour and the ink that can be read on its tint, for whatever is drawn in it. They are names of their own, so
 * that a style sheet has the last word: what is cancelled or late has another colour.
 */
export function tintOf(colour: string, isDark: boolean): CSSProperties {
  const key = `${colour} ${isDark}`;
  const style =
    known.get(key) ??
    ({
      '--given': colour,
      '--given-ink': coloresDeEtiqueta(colour, isDark).texto,
    } as CSSProperties);
  known.set(key, style);
  return style;
}

/** A task is written in white on its colour, or on so dark a shade of it that one can read that. */
export function useTaskTint(task: ScreenTask): CSSProperties {
  const { functional } = useTheme().theme;
  const { tasksColor } = useLayersShown();
  const colour = esProvisoria(task) ? COLOR_PROVISORIA : (tasksColor ?? colorDeUrgencia(task));
  const named = /^var\(--(\w+)\)$/.exec(colour)?.[1];
  const painted = Object.entries(functional).find(([key]) => key === named)?.[1] ?? colour;
  const filled = oscurecerHastaContraste(mezclar(painted, 0.88, '#000000'));
  return { ...tintOf(colour, false), '--filled': filled } as CSSProperties;
}

/** A colour of its own for each urgency, the most pressing first. */
const colorDeUrgencia = ({ urgency }: Pick<ScreenTask, 'urgency'>): string =>
  URGENCY_CONFIG.find(({ key }) => key === urgency)?.color ?? '#6b7280';
