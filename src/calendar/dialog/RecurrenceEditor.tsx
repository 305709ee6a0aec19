/*
 * Draws the controls for a repetition rule and hands each change up as a whole rule. The rule
 * itself belongs to the parent: `RecurrenceEditor` fills its gaps with `normalizeRecurrence`, and
 * the subforms read that filled copy. They send only the fields that change to `edit`, which lays
 * them over the copy and lets `buildRecurrence` make what goes to `onChange`.
 */
import { useState } from 'react';
import { escribirDia, traducir } from '../../i18n';
import type { EventRecurrence } from '../../records/calendar/series';
import { CampoDeFecha } from '../../taskPieces/editor/piezas';
import { SelectorDeOpciones } from '../../ui/SelectorDeOpciones';
import { useTheme } from '../../ui/theme';
import styles from './Dialog.module.css';
import { NumberField } from './NumberField';
import {
  addMonthsISO,
  buildRecurrence,
  describeRecurrence,
  firstOccurrenceDate,
  monthlyOrdinals,
  normalizeRecurrence,
  presetOfRecurrence,
  recurrencePresets,
  WEEKDAY_ORDER,
  weekdayLetter,
  weekdayName,
} from './recurrence';

interface RecurrenceEditorProps {
  value: EventRecurrence | null;
  /** The day that the rule is written on. */
  startDateISO: string;
  /** Where the series begins; null where that isn't settled yet. */
  begins: string | null;
  disabled?: boolean;
  onChange: (value: EventRecurrence | null) => void;
}

/**
 * Takes only the fields that change; the others come from the rule on show.
 */
type Edit = (change: Partial<EventRecurrence>) => void;

/** How an event repeats, in a word or in full, with a sentence that says it. */
export function RecurrenceEditor(props: RecurrenceEditorProps) {
  const { value, startDateISO, begins, disabled = false, onChange } = props;
  const { theme } = useTheme();
  // The rule alone can't tell this. Somebody who picks custom on a plain weekly rule still has a
  // rule equal to the weekly preset, and without this flag the form would stay closed.
  const [isCustom, setCustom] = useState(false);
  const rule = normalizeRecurrence(value, startDateISO);
  const preset = presetOfRecurrence(value, startDateISO);
  // Carried into each rebuilt rule, so that changing how the event repeats keeps its deleted days.
  // They go only when the rule itself becomes null.
  const exdates = value?.exdates ?? [];
  // Starts from `wanted` alone, without the former rule beneath it. A preset chosen this way
  // therefore loses an earlier interval, count or end date and gets the defaults.
  const apply = (wanted: Partial<EventRecurrence>) =>
    onChange(buildRecurrence(wanted, { startDateISO, exdates }));
  // Unlike a preset, an edit keeps what the rule already says. Weekly is the base where there is
  // no rule, because a rule without a type would be taken as not repeating.
  const edit: Edit = (change) => apply({ ...(rule ?? { type: 'weekly' }), ...change });

  const choose = (id: string) => {
    const chosen = recurrencePresets(startDateISO).find((each) => each.id === id);
    setCustom(id === 'custom');
    if (id === 'custom') {
      // An existing rule stays as it is and only the form opens. Without one, the start is a
      // weekly rule, which falls on the weekday of `startDateISO`.
      if (!rule) apply({ type: 'weekly' });
    } else if (chosen?.rec) apply(chosen.rec);
    else onChange(null);
  };
  // A rule that fits no preset opens the form by itself. The check for null matters because
  // `isCustom` can still be true after the parent has taken the rule away.
  const showsForm = rule !== null && (isCustom || preset === 'custom');
  return (
    <div className={styles.recurrence}>
      <SelectorDeOpciones
        theme={theme}
        disabled={disabled}
        etiqueta={traducir('Repetición')}
        umbral={20}
        opciones={recurrencePresets(startDateISO).map(({ id, etiqueta }) => ({
          id,
          label: etiqueta,
        }))}
        valor={showsForm ? 'custom' : preset}
        onChange={choose}
      />
      {showsForm && (
        <CustomRule rule={rule} startDateISO={startDateISO} disabled={disabled} edit={edit} />
      )}
      {rule && <Summary rule={rule} startDateISO={startDateISO} begins={begins} />}
    </div>
  );
}

interface RuleProps {
  rule: EventRecurrence;
  startDateISO: string;
  disabled: boolean;
  edit: Edit;
}

/**
 * Each `id` is a type of the rule. The word follows the interval: 1 gives "semana", 2 gives
 * "semanas".
 */
const UNITS = [
  { id: 'daily', one: traducir('día'), more: traducir('días') },
  { id: 'weekly', one: traducir('semana'), more: traducir('semanas') },
  { id: 'monthly', one: traducir('mes'), more: traducir('meses') },
  { id: 'yearly', one: traducir('año'), more: traducir('años') },
] as const;

/**
 * Changing the unit sends only `type`, so the weekdays and the monthly choice stay in the rule
 * that goes up and are there again if the unit is changed back.
 */
function CustomRule({ rule, startDateISO, disabled, edit }: RuleProps) {
  const { theme } = useTheme();
  const { interval, type, byweekday } = rule;
  // If taking the day out makes the list shorter, it was there and goes; otherwise it is added.
  // With [0, 2], pressing 2 gives [0] and pressing 4 gives [0, 2, 4].
  const toggle = (day: number) => {
    const others = byweekday.filter((each) => each !== day);
    const days = others.length < byweekday.length ? others : [...others, day];
    // The last day can't be switched off, since `normalizeRecurrence` would turn an empty list
    // into the weekday of the start. The order counts because rules are compared with their days
    // in sequence. Both lists are new ones, so sorting leaves the rule's own untouched.
    if (days.length > 0) edit({ byweekday: days.sort((a, b) => a - b) });
  };
  return (
    <div className={styles.custom}>
      <div className={styles.line}>
        {traducir('Cada')}
        <NumberField
          disabled={disabled}
          value={interval}
          label={traducir('Cada cuánto')}
          onChange={(n) => edit({ interval: n })}
        />
        <SelectorDeOpciones
          theme={theme}
          disabled={disabled}
          valor={type}
          ancho={120}
          etiqueta={traducir('Unidad')}
          opciones={UNITS.map(({ id, one, more }) => ({ id, label: interval === 1 ? one : more }))}
          onChange={(id) => id && edit({ type: id })}
        />
      </div>
      {type === 'weekly' && (
        <fieldset className={styles.weekdays} disabled={disabled}>
          <legend>{traducir('Días de la semana')}</legend>
          {WEEKDAY_ORDER.map((day) => (
            <button
              key={day}
              type="button"
              title={weekdayName(day)}
              aria-label={weekdayName(day)}
              aria-pressed={byweekday.includes(day)}
              onClick={() => toggle(day)}
            >
              {weekdayLetter(day)}
            </button>
          ))}
        </fieldset>
      )}
      {type === 'monthly' && (
        <MonthlyRule rule={rule} startDateISO={startDateISO} disabled={disabled} edit={edit} />
      )}
      <End rule={rule} startDateISO={startDateISO} disabled={disabled} edit={edit} />
    </div>
  );
}

/**
 * In mode `dom` the rule holds no day of its own: it is that of `startDateISO`, so there is
 * nothing more to choose. In mode `dow` the choices are compared with the empty string and not
 * tested for truth, because weekday 0 is a Monday.
 */
function MonthlyRule({ rule, startDateISO, disabled, edit }: RuleProps) {
  const { theme } = useTheme();
  const { monthly_mode: mode, monthly_ordinal: ordinal, monthly_weekday: weekday } = rule;
  // The day is what follows the eighth character, and `Number` drops its zero: "2027-03-09" gives
  // 9.
  const dia = Number(startDateISO.slice(8));
  return (
    <div className={styles.line}>
      <SelectorDeOpciones
        theme={theme}
        disabled={disabled}
        valor={mode}
        ancho={200}
        etiqueta={traducir('Qué día del mes')}
        opciones={[
          { id: 'dom', label: traducir('El día {{dia}} del mes', { dia }) },
          { id: 'dow', label: traducir('Un día de la semana…') },
        ]}
        onChange={(id) => id && edit({ monthly_mode: id as typeof mode })}
      />
      {mode === 'dow' && (
        <>
          {traducir('el')}
          <SelectorDeOpciones
            theme={theme}
            disabled={disabled}
            valor={ordinal}
            ancho={100}
            etiqueta={traducir('Cuál')}
            opciones={monthlyOrdinals().map(({ valor, etiqueta }) => ({
              id: valor,
              label: etiqueta,
            }))}
            onChange={(id) => id !== '' && edit({ monthly_ordinal: id })}
          />
          <SelectorDeOpciones
            theme={theme}
            disabled={disabled}
            valor={weekday}
            ancho={120}
            etiqueta={traducir('Día de la semana')}
            opciones={WEEKDAY_ORDER.map((id) => ({ id, label: weekdayName(id) }))}
            onChange={(id) => id !== '' && edit({ monthly_weekday: id })}
          />
        </>
      )}
    </div>
  );
}

const USUAL_COUNT = 10;

/**
 * `count` and `until` exclude each other, so each change here writes both and sets the one not
 * meant to null. An end date that comes back as null leaves neither, and the series then never
 * ends.
 */
function End({ rule, startDateISO, disabled, edit }: RuleProps) {
  const { theme } = useTheme();
  const { count, until } = rule;
  // Count is asked first, so it wins if a rule carries both, just as in `describeRecurrence`.
  const how = count ? 'count' : until ? 'until' : 'never';
  // Choosing the present kind again keeps its number or date. A new kind begins with 10 times, or
  // with the date three months after `startDateISO`.
  const choose = (id: string) =>
    edit({
      count: id === 'count' ? (count ?? USUAL_COUNT) : null,
      until: id === 'until' ? (until ?? addMonthsISO(startDateISO, 3)) : null,
    });
  return (
    <div className={styles.line}>
      {traducir('Termina')}
      <SelectorDeOpciones
        theme={theme}
        disabled={disabled}
        valor={how}
        ancho={160}
        etiqueta={traducir('Termina')}
        opciones={[
          { id: 'never', label: traducir('Nunca') },
          { id: 'count', label: traducir('Después de…') },
          { id: 'until', label: traducir('En una fecha') },
        ]}
        onChange={choose}
      />
      {how === 'count' && (
        <>
          <NumberField
            disabled={disabled}
            value={count ?? USUAL_COUNT}
            label={traducir('Cuántas veces')}
            onChange={(n) => edit({ count: n, until: null })}
          />
          {count === 1 ? traducir('vez') : traducir('veces')}
        </>
      )}
      {how === 'until' && (
        <CampoDeFecha
          etiqueta={traducir('Último día')}
          vacio={traducir('Elegir fecha…')}
          valor={until}
          min={startDateISO}
          onCambiar={(date) => edit({ until: date, count: null })}
        />
      )}
    </div>
  );
}

interface SummaryProps extends Pick<RuleProps, 'rule' | 'startDateISO'> {
  begins: string | null;
}

function Summary({ rule, startDateISO, begins }: SummaryProps) {
  const deleted = rule.exdates.length;
  // Searched from `begins` and not from the day the rule is written on, as the two may differ.
  // While `begins` is null there is no search.
  const first = begins && firstOccurrenceDate(rule, begins);
  const fecha = escribirDia(first, { weekday: 'long', day: 'numeric', month: 'long' });
  return (
    <p className={styles.summary}>
      {describeRecurrence(rule, startDateISO)}
      {deleted === 1 && ` · ${traducir('1 repetición borrada')}`}
      {deleted > 1 && ` · ${traducir('{{n}} repeticiones borradas', { n: deleted })}`}
      {fecha && <span>{traducir('La primera vez cae el {{fecha}}', { fecha })}</span>}
    </p>
  );
}
