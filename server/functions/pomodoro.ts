import { z } from 'zod';
import type { LoggedPomodoroBlock, PomodoroRow } from '../../src/records/pomodoro';
import { json, sql } from '../database/sql';
import { serverFunction } from '../frame';

const ms = z.number().nonnegative();

const running = z.object({
  activo: z.literal(true),
  origen: z.string().max(40),
  fase: z.enum(['foco', 'descanso']),
  finMs: ms.nullish(),
  restanteMs: ms.nullish(),
  focusMs: ms,
  breakMs: ms,
  inicioMs: ms.nullish(),
  pausaMs: ms.nullish(),
  pausado: z.boolean(),
});
const idle = z.object({ activo: z.literal(false), origen: z.string().max(40) });
type Timer = z.infer<typeof running> | z.infer<typeof idle>;

export const getPomodoroState = serverFunction({
  name: 'pomodoro-state',
  method: 'GET',
  input: z.object({}),
  async run({ db, user }) {
    const stored = await db.maybe<{ timer: PomodoroRow; stamp: number }>(
      sql`select timer, stamp from pomodoro_timers where user_id = ${user.id}`,
    );
    return stored && { ...stored.timer, actualizadoEn: stored.stamp };
  },
});

export const putPomodoroState = serverFunction({
  name: 'pomodoro-state',
  method: 'PUT',
  input: z.discriminatedUnion('activo', [running, idle]),
  async run({ db, user, input: timer, services, afterCommit }) {
    const { stamp } = await db.one<{ stamp: number }>(sql`
      insert into pomodoro_timers (user_id, timer, stamp) values (${user.id}, ${json(timer)}, ${Date.now()})
      on conflict (user_id) do update
        set timer = excluded.timer, stamp = greatest(excluded.stamp, pomodoro_timers.stamp + 1)
      returning stamp`);
    afterCommit(() =>
      services.channels.broadcast(`pomodoro-${user.id}`, 'cambio', {
        fila: forChannel(timer, stamp),
      }),
    );
    return { ...timer, actualizadoEn: stamp } as PomodoroRow;
  },
});

export const getPomodoroLog = serverFunction({
  name: 'pomodoro-log',
  method: 'GET',
  input: z.object({ desde: z.coerce.number(), hasta: z.coerce.number() }),
  run: async ({ db, user, input }) => ({
    bloques: await db.many<LoggedPomodoroBlock>(sql`
      select id, fase, inicio_ms as inicio, fin_ms as fin, pausa_ms as "pausaMs", completado
      from pomodoro_blocks
      where user_id = ${user.id} and fin_ms > ${input.desde} and inicio_ms < ${input.hasta}
      order by inicio_ms`),
  }),
});

export const postPomodoroLog = serverFunction({
  name: 'pomodoro-log',
  input: z.object({
    bloques: z
      .array(
        z.object({
          fase: z.enum(['foco', 'descanso']),
          inicioMs: ms,
          finMs: ms,
          pausaMs: ms.default(0),
          completado: z.boolean(),
          origen: z.string().max(40).optional(),
        }),
      )
      .max(500),
  }),
  async run({ db, user, input }) {
    for (const block of input.bloques) {
      await db.run(sql`
        insert into pomodoro_blocks (user_id, fase, inicio_ms, fin_ms, pausa_ms, completado, origen)
        values (${user.id}, ${block.fase}, ${Math.round(block.inicioMs)}, ${Math.round(block.finMs)},
          ${Math.round(block.pausaMs)}, ${block.completado}, ${block.origen ?? null})
        on conflict (user_id, fin_ms) do nothing`);
    }
    return { guardados: input.bloques.length };
  },
});

/** The phone's native timer listens to the same channel and expects the names of a table row. */
function forChannel(timer: Timer, stamp: number): Record<string, unknown> {
  const { activo, origen } = timer;
  if (!timer.activo) return { activo, origen, actualizado_en: stamp };
  return {
    activo,
    origen,
    fase: timer.fase,
    fin_ms: timer.finMs,
    restante_ms: timer.restanteMs,
    focus_ms: timer.focusMs,
    break_ms: timer.breakMs,
    inicio_ms: timer.inicioMs,
    pausa_ms: timer.pausaMs,
    pausado: timer.pausado,
    actualizado_en: stamp,
  };
}
