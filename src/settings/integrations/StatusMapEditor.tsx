import { ChevronRight } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../i18n';
import {
  autoStatusTarget,
  claveDeEstado,
  type LugarExterno,
  type StatusMap,
  withStatusMapEntry,
} from '../../records/outsideTools';
import type { EstadoDeTarea } from '../../records/task';
import { colorDeEstado } from '../../taskPieces/outside/colorDeEstado';
import { STATUS_CONFIG } from '../../taskPieces/states';
import { SelectorDeOpciones } from '../../ui/SelectorDeOpciones';
import { useTheme } from '../../ui/theme';
import styles from './integrations.module.css';

interface StatusMapEditorProps {
  lugar: LugarExterno;
  trabada: boolean;
  onGuardar: (map: StatusMap) => void;
}

/** What each status of a list or project stands for here. */
export function StatusMapEditor({ lugar, trabada, onGuardar }: StatusMapEditorProps) {
  const { theme } = useTheme();
  const [isOpen, setOpen] = useState(false);
  const { statuses = [], status_map: map = {} } = lugar;
  const chosenFor = (nombre: string): EstadoDeTarea | null => map[claveDeEstado(nombre)] ?? null;
  const edited = statuses.filter(({ nombre }) => chosenFor(nombre)).length;
  return (
    <div className={styles.statuses}>
      <button type="button" aria-expanded={isOpen} onClick={() => setOpen(!isOpen)}>
        <ChevronRight size={13} aria-hidden="true" />
        {traducir('Estados')}
        {edited > 0 && ` · ${traducir('{{n}} editado(s)', { n: edited })}`}
      </button>
      {isOpen && (
        <>
          <p className={styles.note}>
            {statuses.length === 0
              ? traducir('Los estados aparecen después de la próxima sincronización.')
              : traducir(
                  'Por defecto cada estado va a Quorvanelle según su categoría. Cambialo sólo si tu flujo lo necesita.',
                )}
          </p>
          {statuses.map((status) => {
            const auto = autoStatusTarget(status);
            const estado = STATUS_CONFIG.find(({ key }) => key === auto)?.label ?? auto;
            const chosen = chosenFor(status.nombre);
            const guardar = (target: EstadoDeTarea | null) =>
              onGuardar(withStatusMapEntry(map, status, target));
            return (
              <div key={status.nombre} className={styles.status}>
                <i style={{ background: colorDeEstado(status) }} />
                <span>
                  {status.nombre}
                  {chosen && <small>{traducir('editado')}</small>}
                </span>
                {chosen && (
                  <button type="button" disabled={trabada} onClick={() => guardar(null)}>
                    {traducir('restablecer')}
                  </button>
                )}
                <SelectorDeOpciones
                  theme={theme}
                  disabled={trabada}
                  ancho={190}
                  etiqueta={traducir('Qué es «{{nombre}}» en Quorvanelle', {
                    nombre: status.nombre,
                  })}
                  vacio={{ label: traducir('Automático: {{estado}}', { estado }) }}
                  opciones={STATUS_CONFIG.map(({ key: id, label }) => ({ id, label }))}
                  valor={chosen}
                  onChange={(target) => guardar(target || null)}
                />
              </div>
            );
          })}
        </>
      )}
    </div>
  );
}
