import { ChevronRight } from 'lucide-react';
import { useId } from 'react';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { TextInput } from '../../ui/Field';
import { BarraDePestanas, BotonCopiar } from '../../ui/kit';
import { Spinner } from '../../ui/Spinner';
import shared from './calendars.module.css';
import styles from './IcalFeed.module.css';
import type { CalendarAccounts } from './useCalendarAccounts';
import type { IcalGuide } from './useIcalFeed';

type Step = [plain: string, bold?: string];

const GUIDES: Record<IcalGuide, readonly Step[]> = {
  google: [
    [traducir('Abrí Google Calendar en el navegador')],
    [traducir('Panel izquierdo →'), traducir('+ junto a "Otros calendarios"')],
    [traducir('Elegí'), traducir('"Desde URL"')],
    [traducir('Pegá la URL →'), traducir('"Agregar calendario"')],
  ],
  apple: [
    [traducir('Mac: Calendario →'), traducir('Archivo → Nueva suscripción de calendario')],
    [traducir('Pegá la URL →'), traducir('"Suscribir"')],
    [
      traducir(
        'iPhone: Ajustes → Calendario → Cuentas → Agregar cuenta → Otro → Calendario suscrito',
      ),
    ],
  ],
  outlook: [
    [traducir('Outlook web →'), traducir('Agregar calendario → Suscribirse desde web')],
    [traducir('Pegá la URL →'), traducir('"Importar"')],
  ],
};

const TABS = [
  { key: 'google', label: 'Google' },
  { key: 'apple', label: 'Apple' },
  { key: 'outlook', label: 'Outlook' },
] as const;

/** The workspace's tasks, for whatever calendar somebody likes to look at. */
export function IcalFeed({ cal }: { cal: CalendarAccounts }) {
  const { icalExpanded, setIcalExpanded, icalGuide, setIcalGuide, icalLoading } = cal;
  return (
    <section className={styles.feed}>
      <button
        type="button"
        aria-expanded={icalExpanded}
        onClick={() => setIcalExpanded(!icalExpanded)}
      >
        <ChevronRight size={14} aria-hidden="true" />
        {traducir('Suscripción iCal (solo lectura)')}
      </button>
      {icalExpanded && (
        <div>
          <p>
            {traducir(
              'Suscribite a esta URL desde Google Calendar, Apple Calendar o cualquier app que soporte iCal. El calendario se actualiza automáticamente con tus tareas pendientes que tienen fecha.',
            )}
          </p>
          <FeedAddress cal={cal} />
          {cal.icalCommonEnded && (
            <p>
              {traducir(
                'La URL que compartía todo el workspace terminó. Donde la usabas, suscribite de nuevo con esta, que es sólo tuya.',
              )}
            </p>
          )}
          <BarraDePestanas tabs={TABS} value={icalGuide} onChange={setIcalGuide} />
          <ol>
            {GUIDES[icalGuide].map(([plain, bold]) => (
              <li key={plain}>
                {plain} {bold && <strong>{bold}</strong>}
              </li>
            ))}
          </ol>
          <footer>
            <p>{traducir('Si creés una nueva URL, la anterior dejará de funcionar.')}</p>
            <Button size="sm" disabled={icalLoading} onClick={cal.handleRegenerateIcalUrl}>
              {traducir('Regenerar URL')}
            </Button>
          </footer>
        </div>
      )}
    </section>
  );
}

function FeedAddress({ cal: { icalLoading, icalUrl } }: { cal: CalendarAccounts }) {
  const id = useId();
  return (
    <div className={styles.address}>
      <label htmlFor={id}>{traducir('URL de suscripción (iCal)')}</label>
      {icalLoading ? (
        <p className={shared.loading}>
          <Spinner size="xs" color="current" /> {traducir('Generando URL…')}
        </p>
      ) : icalUrl ? (
        <div>
          <TextInput
            id={id}
            readOnly
            className={shared.code}
            value={icalUrl}
            onClick={({ currentTarget }) => currentTarget.select()}
          />
          <BotonCopiar texto={icalUrl} />
        </div>
      ) : (
        <p className={shared.error}>{traducir('No se pudo obtener la URL')}</p>
      )}
    </div>
  );
}
