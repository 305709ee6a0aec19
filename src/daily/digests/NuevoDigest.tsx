import { CalendarDays, Newspaper } from 'lucide-react';
import { type CSSProperties, useState } from 'react';
import { traducir } from '../../i18n';
import { addDays, daysBetween, isoDay } from '../../records/days';
import { DIAS_DE_DIGEST, type TipoDeDigest } from '../../records/digest';
import { Field, TextInput } from '../../ui/Field';
import { MarcoDeModal } from '../../ui/kit';
import styles from './NuevoDigest.module.css';
import { DIGEST_PERIODS, fechaDeDigest } from './periods';
import type { PedidoDeDigest } from './useDigests';

interface NuevoDigestProps {
  inicial: TipoDeDigest;
  onCerrar: () => void;
  onGenerar: (pedido: PedidoDeDigest) => void;
}

/** Asks which days the new digest tells of. */
export function NuevoDigest({ inicial, onCerrar, onGenerar }: NuevoDigestProps) {
  const hoy = isoDay();
  const [tipo, setTipo] = useState(inicial);
  const [desde, setDesde] = useState(addDays(hoy, -7));
  const [hasta, setHasta] = useState(hoy);
  const isCustom = tipo === 'custom';
  const days = isCustom ? (daysBetween(desde, hasta || hoy) ?? -1) + 1 : DIAS_DE_DIGEST[tipo];
  return (
    <MarcoDeModal
      titulo={traducir('Nuevo digest')}
      Icono={Newspaper}
      ancho="lg"
      conCruz
      onCerrar={onCerrar}
      pie={{
        confirmar: traducir('Generar'),
        deshabilitado: !days || days < 1,
        onConfirmar: () => onGenerar(isCustom ? { tipo, desde, hasta: hasta || hoy } : { tipo }),
      }}
    >
      <fieldset className={styles.periods}>
        <legend className={styles.legend}>{traducir('Período')}</legend>
        {DIGEST_PERIODS.map(({ id, label, corto, color }) => (
          <label key={id} className={styles.period} style={{ '--period': color } as CSSProperties}>
            <input type="radio" name="periodo" checked={id === tipo} onChange={() => setTipo(id)} />
            <strong>{corto}</strong>
            <span>{label}</span>
          </label>
        ))}
      </fieldset>
      {isCustom && (
        <div className={styles.dates}>
          <Field label={traducir('Desde')}>
            <TextInput
              type="date"
              value={desde}
              max={hasta || hoy}
              onChange={({ target }) => setDesde(target.value)}
            />
          </Field>
          <Field label={traducir('Hasta')}>
            <TextInput
              type="date"
              value={hasta}
              min={desde}
              max={hoy}
              onChange={({ target }) => setHasta(target.value)}
            />
          </Field>
        </div>
      )}
      <p className={styles.range}>
        <CalendarDays size={14} aria-hidden="true" />
        {!isCustom
          ? days === 1
            ? traducir('Sólo el día de hoy')
            : traducir('Últimos {{days}} días — hasta hoy', { days: days ?? '' })
          : desde
            ? `${fechaDeDigest(desde)} → ${fechaDeDigest(hasta || hoy)} (${days}d)`
            : traducir('Rango personalizado')}
      </p>
      <p className={styles.note}>{traducir('La generación puede demorar hasta 1 minuto')}</p>
    </MarcoDeModal>
  );
}
