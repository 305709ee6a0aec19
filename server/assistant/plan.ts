import { z } from 'zod';
import type { PasoDelPlan } from '../../src/records/assistant';
import { isRecord } from '../../src/records/isRecord';
import type { Written } from '../../src/records/lines/dates';
import { dayTold, orderOfDates } from '../ai/days';
import { askModelFor, type ModelSettings, ORDINARY_SECONDS } from '../ai/model';
import { text } from '../input';

const MOST = 10;

const step = z.object({
  tipo: z.enum(['tarea', 'renglon', 'documento']),
  texto: text.pipe(z.string().trim().min(1).max(500)),
  detalle: text.nullish(),
  fecha: z.iso.date().nullish(),
  hora: z.iso.time({ precision: -1 }).nullish(),
  entidad: text.pipe(z.string().max(500)).nullish(),
});

/** What somebody accepted. It comes from their page, and may be anything. */
export const acceptedPlan = z.array(step).min(1).max(MOST);

/**
 * Models write dates as they like, and go on where they should stop. They give the list a name, or a single step
 * without a list; who answers anything else has no steps to tell.
 */
const answeredPlan = z
  .preprocess(
    stepsIn,
    z.array(
      step.extend({
        fecha: z.iso.date().nullish().catch(null),
        hora: step.shape.hora.catch(null),
      }),
    ),
  )
  .transform((steps) => steps.slice(0, MOST));

function stepsIn(answer: unknown): unknown {
  if (Array.isArray(answer) || answer === undefined) return answer;
  if (!isRecord(answer)) return [];
  return 'tipo' in answer ? [answer] : (Object.values(answer).find(Array.isArray) ?? []);
}

interface Request {
  texto: string;
  today: Written;
  signal: AbortSignal;
}

/**
 * What is to be made for a request. Only the request counts: nothing that stands in the workspace gets to see this
 * question, and so no note can add a step.
 */
export function planFor(
  settings: ModelSettings,
  { texto, today, signal }: Request,
): Promise<PasoDelPlan[]> {
  return askModelFor(settings, answeredPlan, {
    task: [
      'Somebody asks their workspace for something. Say what is to be made for them, as a list of steps in the order of the request.',
      `Each step is {"tipo": "tarea" | "renglon" | "documento", "texto": string, "detalle": string | null, "fecha": "YYYY-MM-DD" | null, "hora": "HH:MM" | null, "entidad": string | null}.`,
      '"tarea" is a task: "texto" says what to do, as told to whoever does it, without the day and without their name; "fecha" is when it is due, and "hora" the hour of that day at which it is to ring, if the request names one; "entidad" is who does it, else the project or organisation that it is for, as the request names them.',
      '"renglon" is a line in the daily note, of today unless there is a "fecha". It is for what is only to be remembered.',
      '"documento" is a document: "texto" is its name, and "detalle" its text in Markdown, if the request asks for one. A mail that is to be written is one, too.',
      `At most ${MOST} steps, and none that nobody asked for. A question, or a wish for anything else, has no steps: then the list is empty.`,
      `Write in the language of the request. Today is ${dayTold(today.day)}.`,
      ...orderOfDates(today),
    ].join('\n'),
    asked: texto,
    signal,
    within: ORDINARY_SECONDS,
  });
}
