import { Suspense, use, useState } from 'react';
import { summarizeDiagnosticReport } from '../../backend/diagnostics';
import { traducir } from '../../i18n';
import { Checkbox } from '../../ui/Field';
import styles from './ReporteDeBug.module.css';
import type { Diagnostico } from './reporte';

interface DiagnosticoAdjuntoProps {
  activo: boolean;
  onCambiar: (activo: boolean) => void;
  /** Being put together since it was first asked for. */
  diagnostico: Promise<Diagnostico> | null;
  onMostrar: () => void;
}

export function DiagnosticoAdjunto({
  activo,
  onCambiar,
  diagnostico,
  onMostrar,
}: DiagnosticoAdjuntoProps) {
  const [abierto, setAbierto] = useState(false);
  return (
    <section className={styles.diagnostics}>
      <Checkbox checked={activo} onChange={onCambiar}>
        <strong>{traducir('Adjuntar el diagnóstico técnico')}</strong>
      </Checkbox>
      <p>
        {traducir(
          'La consola del navegador, los requests que fallaron, por dónde navegaste, qué apretaste, la versión, el dispositivo y los tiempos de esta sesión. Sin esto, casi ningún bug se puede reproducir. Las contraseñas y los tokens se borran antes de salir de tu equipo.',
        )}
      </p>
      {activo && (
        <button
          type="button"
          className={styles.link}
          aria-expanded={abierto}
          onClick={() => {
            setAbierto(!abierto);
            onMostrar();
          }}
        >
          {abierto
            ? traducir('Ocultar lo que se envía')
            : traducir('Ver exactamente lo que se envía')}
        </button>
      )}
      {activo && abierto && diagnostico && (
        <Suspense fallback={<p>{traducir('Juntando…')}</p>}>
          <Vista diagnostico={diagnostico} />
        </Suspense>
      )}
    </section>
  );
}

function Vista({ diagnostico }: { diagnostico: Promise<Diagnostico> }) {
  const report = use(diagnostico);
  return (
    <>
      <p className={styles.summary}>{summarizeDiagnosticReport(report)}</p>
      {/* biome-ignore lint/a11y/noNoninteractiveTabindex: it scrolls, also with the keyboard. */}
      <pre className={styles.report} tabIndex={0}>
        {JSON.stringify(report, null, 2)}
      </pre>
    </>
  );
}
