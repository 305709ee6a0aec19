import { z } from 'zod';
import { WRITTEN_IN_EVENTS, type WrittenInEvent } from '../../src/records/calendar/event';
import { column, join, sql } from '../database/sql';
import { text, whole } from '../input';
import { title } from '../tasks/changes';
import { relatedEntities } from '../tasks/relations';
import { isZone } from './zones';

/** Of the caller's clocks. */
export const zone = text.refine(isZone).default('UTC');

export const time = z.string().regex(/^([01]\d|2[0-3]):[0-5]\d$/, 'No es una hora.');

const weekday = whole.pipe(z.number().min(0).max(6));
const times = whole.pipe(z.number().min(1).max(999));

const recurrence = z
  .object({
    type: z.enum(['daily', 'weekly', 'monthly', 'yearly']),
    interval: times.default(1),
    byweekday: z.array(weekday).max(7).default([]),
    monthly_mode: z.enum(['dom', 'dow']).default('dom'),
    monthly_ordinal: whole.pipe(z.number().min(-1).max(4)).default(1),
    monthly_weekday: weekday.default(0),
    count: times.nullable().default(null),
    until: z.iso.date().nullable().default(null),
    exdates: z.array(z.iso.date()).max(5000).default([]),
    week_start: weekday.optional(),
    listed: z.array(z.iso.date()).max(5000).optional(),
  })
  .transform(({ week_start, listed, ...rule }) => ({
    ...rule,
    ...(week_start === undefined ? {} : { week_start }),
    ...(listed && { listed }),
  }));

/** When an event takes place. */
const whenFields = z
  .object({
    start_date: z.iso.date(),
    end_date: z.iso.date().nullable(),
    all_day: z.boolean(),
    start_time: time.nullable(),
    end_time: time.nullable(),
    recurrence: recurrence.nullable(),
  })
  .partial();
export type GivenWhen = z.infer<typeof whenFields>;

const written = {
  title: title.optional(),
  description: text.nullish(),
  /** Minutes before it begins. Those of whole days count from midnight, and may be less than none. */
  alerts: z
    .array(whole.pipe(z.number().min(-1440).max(40_320)))
    .max(20)
    .nullish(),
  color: text.nullish(),
} satisfies Record<WrittenInEvent, z.ZodType>;

export const eventFields = whenFields.extend({
  ...written,
  related_entities: relatedEntities.nullish(),
});
export type EventFields = z.infer<typeof eventFields>;

/**
 * `from_day` names the repetition whose days and hours are given, and all of its series goes along. Without it they
 * are those of the first one. `opened` says on which day whoever changes it saw that repetition, and on which its
 * series begin.
 */
export const repetitionGiven = z.object({
  from_day: z.iso.date().optional(),
  opened: z.object({ day: z.iso.date(), begins: z.iso.date() }).optional(),
});
export type ChangedFields = EventFields & z.infer<typeof repetitionGiven>;

export const writtenColumns = join(WRITTEN_IN_EVENTS.map(column), ', ');
/** The same with so many letters of the description. */
export const writtenUpTo = (letters: number) =>
  join(
    WRITTEN_IN_EVENTS.map((name) =>
      name === 'description'
        ? sql`left(description, ${letters}::int) as description`
        : column(name),
    ),
    ', ',
  );
export const writtenOf = (fields: EventFields) =>
  Object.fromEntries(WRITTEN_IN_EVENTS.map((name) => [name, fields[name]])) as Pick<
    EventFields,
    WrittenInEvent
  >;

/** Whether the change is about days, hours or repetitions. */
export const isOfWhen = (fields: EventFields): boolean =>
  Object.keys(whenFields.shape).some((name) => fields[name as keyof GivenWhen] !== undefined);

/** What only events of connected calendars have. */
export const connectedFields = z.object({
  attendees: z
    .array(
      z.object({
        name: text.default(''),
        email: z.email('No es un correo.'),
        status: text.nullish().transform((status) => status ?? null),
      }),
    )
    .max(500)
    .nullish(),
  conference_action: z.enum(['add', 'remove']).optional(),
});
export type ConnectedFields = z.infer<typeof connectedFields>;
