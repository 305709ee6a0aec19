import { useMemo, useState } from 'react';
import { readJson, readText, writeJson, writeText } from '../../platform/storage';
import { isRecord } from '../../records/isRecord';

/** What the calendar shows, by the key under which the device keeps it. "1" is the exception. */
const LAYERS = {
  recapsVisible: { key: 'qv_cal_recaps_hidden', exception: false },
  pomosVisible: { key: 'qv_cal_pomos_hidden', exception: false },
  localVisible: { key: 'qv_cal_local_hidden', exception: false },
  tasksVisible: { key: 'qv_cal_tasks_hidden', exception: false },
  /** What takes the person's time in their other workspaces. */
  ghostMode: { key: 'qv_cal_ghost_all_ws', exception: true },
} as const;
export type Layer = keyof typeof LAYERS;

const COLOUR_KEYS = { tasks: 'qv_cal_tasks_color', events: 'qv_cal_events_color' } as const;
export type Coloured = keyof typeof COLOUR_KEYS;

const GROUPS_KEY = 'qv_cal_groups_expanded';

/** Of events without a calendar, until somebody chooses another one. */
export const DEFAULT_EVENT_COLOUR = '#14b8a6';

export interface Layers extends Record<Layer, boolean> {
  alternar: (layer: Layer) => void;
  /** Null: each task has the colour of its urgency. */
  tasksColor: string | null;
  eventsColor: string;
  pintar: (what: Coloured, colour: string) => void;
  expandedCalGroups: Readonly<Record<string, boolean>>;
  toggleCalGroup: (key: string) => void;
}

/** As the person left it on this device. */
export function useLayers(): Layers {
  const [shown, setShown] = useState(readLayers);
  const [colours, setColours] = useState(() => ({
    tasks: readText(COLOUR_KEYS.tasks),
    events: readText(COLOUR_KEYS.events),
  }));
  const [expanded, setExpanded] = useState(readGroups);
  return useMemo(
    () => ({
      ...shown,
      alternar(layer) {
        const { key, exception } = LAYERS[layer];
        const isOn = !shown[layer];
        writeText(key, isOn === exception ? '1' : '0');
        setShown({ ...shown, [layer]: isOn });
      },
      tasksColor: colours.tasks,
      eventsColor: colours.events ?? DEFAULT_EVENT_COLOUR,
      pintar(what, colour) {
        writeText(COLOUR_KEYS[what], colour);
        setColours({ ...colours, [what]: colour });
      },
      expandedCalGroups: expanded,
      toggleCalGroup(key) {
        const next = { ...expanded, [key]: !expanded[key] };
        writeJson(GROUPS_KEY, next);
        setExpanded(next);
      },
    }),
    [shown, colours, expanded],
  );
}

const readLayers = () =>
  Object.fromEntries(
    Object.entries(LAYERS).map(([layer, { key, exception }]) => [
      layer,
      (readText(key) === '1') === exception,
    ]),
  ) as Record<Layer, boolean>;

function readGroups(): Record<string, boolean> {
  const stored = readJson(GROUPS_KEY);
  return isRecord(stored)
    ? Object.fromEntries(Object.entries(stored).map(([key, value]) => [key, value === true]))
    : {};
}
