import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { getUserProfile, updateUserProfile } from '../../backend/calls/workspaces';
import { serverPreferences } from '../../backend/serverPreferences';
import { useAuth } from '../../backend/session';
import { onWindowEvent, sendWindowEvent } from '../../backend/windowEvents';
import { writeJson } from '../../platform/storage';
import type { PlannerPrefs } from '../../records/profile';
import {
  ALL_PREF_KEYS,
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
  const isRead = useRef(false);
  const server = useRef<ReturnType<typeof serverPreferences>>(null);

  const take = (news: PlannerPrefs) => {
    latest.current = { ...latest.current, ...news };
    show(latest.current);
  };

  /** Keeps these as they are given. */
  const guardar = (news: PlannerPrefs) => {
    take(news);
    writeJson(PLANNER_PREFS_KEY, { ...leerPreferenciasDelPlanificador(), ...news });
    sendWindowEvent(PLANNER_PREFS_EVENT, news);
    server.current?.cambio(...Object.keys(news));
  };

  const setPlanner = (change: PlannerChange) => {
    const before = latest.current;
    const next = typeof change === 'function' ? change(before) : { ...before, ...change };
    guardar({ configurada: true, ...changesOf(before, next) });
  };

  /** The person agrees with what is shown. Never in place of a profile that couldn't be read. */
  const confirmar = () => {
    if (!isRead.current || configurada) return;
    const shown = PLANNER_PREF_KEYS.map((key) => [key, latest.current[key]]);
    guardar({ ...Object.fromEntries(shown), configurada: true });
  };

  const hear = useEffectEvent((news: PlannerPrefs) => {
    take(news);
    if (news.configurada !== undefined) setConfigurada(news.configurada);
  });
  const read = useEffectEvent(async () => {
    const profile = await getUserProfile(getToken()).finally(() => setCargando(false));
    isRead.current = true;
    return { ...profile?.planner_prefs };
  });
  const send = useEffectEvent(async (planner_prefs: PlannerPrefs) => {
    setGuardando(true);
    await updateUserProfile({ planner_prefs }, getToken()).finally(() => setGuardando(false));
  });

  useEffect(() => {
    server.current = serverPreferences({
      marca: 'qv_planner_sin_enviar',
      reposo: SAVE_AFTER_MS,
      traer: () => read(),
      recibir: (stored, own) =>
        hear(Object.fromEntries(Object.entries(stored).filter(([key]) => !own.includes(key)))),
      leer: () => ({ ...latest.current }),
      enviar: (changed) => send(changed),
    });
    const end = server.current.empezar();
    const stopListening = onWindowEvent(PLANNER_PREFS_EVENT, (news) => news && hear(news));
    return () => {
      stopListening();
      end();
    };
  }, []);

  return { planner, setPlanner, guardar, confirmar, cargando, guardando, configurada };
}

/** The fields in which they differ. */
export const changesOf = (before: PlannerPrefs, next: PlannerPrefs): PlannerPrefs =>
  Object.fromEntries(
    ALL_PREF_KEYS.filter((key) => next[key] !== before[key]).map((key) => [key, next[key]]),
  );
