import { type ReactNode, useState } from 'react';
import { MarcaDeHerramienta } from '../../entities/MarcaDeHerramienta';
import { traducir } from '../../i18n';
import type { Herramienta } from '../../records/task';
import { Button } from '../../ui/Button';
import { textoDeError } from '../../ui/textoDeError';
import styles from './Aviso.module.css';

interface AvisoProps {
  herramientas: readonly Herramienta[];
  tono?: 'aviso' | 'error' | 'neutro';
  children: ReactNode;
  /** What can be answered; the first is the usual one. */
  respuestas?: readonly (readonly [label: string, answer: () => unknown])[];
}

/** A line over the tasks about what some of them have to do with an outside tool. */
export function Aviso({ herramientas, tono = 'aviso', children, respuestas = [] }: AvisoProps) {
  const [isBusy, setBusy] = useState(false);
  const [error, setError] = useState<string | null>(null);
  const run = async (answer: () => unknown) => {
    setBusy(true);
    setError(null);
    try {
      await answer();
    } catch (failure) {
      setError(textoDeError(failure, traducir('No se pudo guardar')));
    }
    setBusy(false);
  };
  return (
    <div role="status" className={styles.notice} data-tono={tono}>
      {herramientas.map((herramienta) => (
        <MarcaDeHerramienta key={herramienta} herramienta={herramienta} size={14} />
      ))}
      <div className={styles.text}>
        {children} {error && <span role="alert">{error}</span>}
      </div>
      {respuestas.map(([label, answer]) => (
        <Button key={label} size="sm" variant="quiet" disabled={isBusy} onClick={() => run(answer)}>
          {label}
        </Button>
      ))}
    </div>
  );
}
