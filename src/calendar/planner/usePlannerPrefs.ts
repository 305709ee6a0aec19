import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { getUserProfile, updateUserProfile } from '../../backend/calls/workspaces';
import { useAuth } from '../../backend/session';
import { onWindowEvent, sendWindowEvent } from '../../backend/windowEvents';
import { writeJson } from '../../platform/storage';
import type { PlannerPrefs } from '../../records/profile';
import {
  leerPreferenciasDelPlanificador,
  PLANNER_PREF_KEYS,
  PLANNER_PREFS_EVENT,
  PLANNER_PREFS_KEY,
  PREFERENCIAS_PLANIFICADOR_DEFECTO,
} from './preferences';

const SAVE_AFTER_MS = 700;

export type PlannerChange = Partial<PlannerPrefs> | ((before: PlannerPrefs) => PlannerPrefs);

/**
 * The person's energy profile. A change shows at once here and in every other open reader of it, and
 * is saved by itself a moment after the last one.
 */
export function usePlannerPrefs() {
  const { getToken } = useAuth();
  const [planner, show] = useState<PlannerPrefs>(() => ({
    ...PREFERENCIAS_PLANIFICADOR_DEFECTO,
    ...leerPreferenciasDelPlanificador(),
  }));
  const [configurada, setConfigurada] = useState(planner.configurada === true);
  const [cargando, setCargando] = useState(true);
  const [guardando, setGuardando] = useState(false);
  const latest = useRef(planner);
  const waiting = useRef<ReturnType<typeof setTimeout> | null>(null);
  const saves = useRef(0);
  const isRead = useRef(false);

  const take = (next: PlannerPrefs) => {
    latest.current = next;
    show(next);
  };

  const setPlanner = (change: PlannerChange) => {
    const before = latest.current;
    take(typeof change === 'function' ? change(before) : { ...before, ...change });
    if (waiting.current !== null) clearTimeout(waiting.current);
    waiting.current = setTimeout(save, SAVE_AFTER_MS);
  };

  const save = async () => {
    waiting.current = null;
    const saved = savedFieldsOf(latest.current);
    writeJson(PLANNER_PREFS_KEY, { ...leerPreferenciasDelPlanificador(), ...saved });
    sendWindowEvent(PLANNER_PREFS_EVENT, saved);
    const mine = ++saves.current;
    setGuardando(true);
    // This device keeps the new values anyway, and the next change sends them all again.
    await updateUserProfile({ planner_prefs: saved }, getToken()).catch(() => undefined);
    if (mine === saves.current) setGuardando(false);
  };

  /** The person agrees with what is shown. Never in place of a profile that couldn't be read. */
  const confirmar = () => {
    if (isRead.current && !configurada) setPlanner({});
  };

  const load = useEffectEvent(() => getUserProfile(getToken()));
  const merge = useEffectEvent((news: PlannerPrefs) => take({ ...latest.current, ...news }));
  /** Closing the editor right after a change must not lose it. */
  const saveWhatWaits = useEffectEvent(() => {
    if (waiting.current === null) return;
    clearTimeout(waiting.current);
    void save();
  });

  useEffect(() => {
    let isHere = true;
    load()
      .then((profile) => {
        isRead.current = true;
        if (!isHere || !profile?.planner_prefs) return;
        merge(profile.planner_prefs);
        setConfigurada(profile.planner_prefs.configurada === true);
      })
      .catch(() => undefined)
      .finally(() => isHere && setCargando(false));
    const stopListening = onWindowEvent(PLANNER_PREFS_EVENT, (news) => {
      if (!news) return;
      merge(news);
      setConfigurada(true);
    });
    return () => {
      isHere = false;
      stopListening();
      saveWhatWaits();
    };
  }, []);

  return { planner, setPlanner, confirmar, cargando, guardando, configurada };
}

function savedFieldsOf(planner: PlannerPrefs): PlannerPrefs {
  const present = PLANNER_PREF_KEYS.filter((key) => planner[key] !== undefined);
  return { configurada: true, ...Object.fromEntries(present.map((key) => [key, planner[key]])) };
}
