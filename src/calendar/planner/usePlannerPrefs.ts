import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { getUserProfile, updateUserProfile } from '../../backend/calls/workspaces';
import { serverPreferences } from '../../backend/serverPreferences';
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
  const isRead = useRef(false);
  const server = useRef<ReturnType<typeof serverPreferences>>(null);

  const take = (news: PlannerPrefs) => {
    latest.current = { ...latest.current, ...news };
    show(latest.current);
  };

  const setPlanner = (change: PlannerChange) => {
    const before = latest.current;
    const next = typeof change === 'function' ? change(before) : { ...before, ...change };
    const changed = PLANNER_PREF_KEYS.filter((key) => next[key] !== before[key]);
    take(next);
    const news = { configurada: true, ...pick(next, changed) };
    writeJson(PLANNER_PREFS_KEY, { ...leerPreferenciasDelPlanificador(), ...news });
    sendWindowEvent(PLANNER_PREFS_EVENT, news);
    server.current?.cambio('configurada', ...changed);
  };

  /** The person agrees with what is shown. Never in place of a profile that couldn't be read. */
  const confirmar = () => {
    if (isRead.current && !configurada) setPlanner({});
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
  const send = useEffectEvent(async () => {
    setGuardando(true);
    const kept = PLANNER_PREF_KEYS.filter((key) => latest.current[key] !== undefined);
    const planner_prefs = { configurada: true, ...pick(latest.current, kept) };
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
      enviar: () => send(),
    });
    const end = server.current.empezar();
    const stopListening = onWindowEvent(PLANNER_PREFS_EVENT, (news) => news && hear(news));
    return () => {
      stopListening();
      end();
    };
  }, []);

  return { planner, setPlanner, confirmar, cargando, guardando, configurada };
}

const pick = (planner: PlannerPrefs, keys: readonly (keyof PlannerPrefs)[]): PlannerPrefs =>
  Object.fromEntries(keys.map((key) => [key, planner[key]]));
