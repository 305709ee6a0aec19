import { Check } from 'lucide-react';
import { useState } from 'react';
import { sendWindowEvent } from '../../../backend/windowEvents';
import { useWorkspace, useWorkspacesWhere } from '../../../backend/workspace';
import { traducir } from '../../../i18n';
import { Button } from '../../../ui/Button';
import { Field, TextInput } from '../../../ui/Field';
import { IconoDocumento, MarcoDeModal } from '../../../ui/kit';
import { SelectorDeOpciones } from '../../../ui/SelectorDeOpciones';
import { useTheme } from '../../../ui/theme';
import type { Captura } from './captura';
import styles from './DialogoDeCaptura.module.css';
import { DESTINOS_DE_CAPTURA } from './destinos';
import { OpcionesDeDestino } from './OpcionesDeDestino';
import { type Guardada, useGuardado } from './useGuardado';

interface DialogoDeCapturaProps {
  captura: Captura;
  onCerrar: () => void;
}

export function DialogoDeCaptura({ captura, onCerrar }: DialogoDeCapturaProps) {
  const { theme } = useTheme();
  const { userWorkspaces, selectedWorkspaceId } = useWorkspace();
  const writable = useWorkspacesWhere('write');
  const [workspaceId, setWorkspaceId] = useState(
    () => (writable.find(({ id }) => id === selectedWorkspaceId) ?? writable[0])?.id,
  );
  const [titulo, setTitulo] = useState('');
  const { guardando, guardada, error, guardar } = useGuardado(captura);
  return (
    <MarcoDeModal
      ancho="xl"
      Icono={IconoDocumento}
      titulo={traducir('Captura de pantalla')}
      bajada={guardada ? undefined : traducir('¿Dónde la guardo?')}
      sinGuardar={titulo !== '' && !guardada}
      descartaConEscape
      onCerrar={guardando ? undefined : onCerrar}
      pie={guardada ? undefined : { cancelar: traducir('Cancelar') }}
    >
      <div className={styles.capture}>
        <img
          src={`data:image/png;base64,${captura.png}`}
          alt={captura.nombre}
          className={styles.preview}
        />
        <div className={styles.fields}>
          <Field label={traducir('Título')}>
            <TextInput
              value={titulo}
              placeholder={captura.nombre}
              disabled={Boolean(guardando || guardada)}
              onChange={(event) => setTitulo(event.target.value)}
            />
          </Field>
          {userWorkspaces.length > 1 && !guardada && (
            <fieldset className={styles.workspace}>
              <legend className={styles.legend}>{traducir('Guardar en')}</legend>
              <SelectorDeOpciones
                theme={theme}
                comoCampo
                etiqueta={traducir('Guardar en')}
                opciones={writable.map(({ id, name }) => ({ id, label: name }))}
                valor={workspaceId}
                disabled={guardando !== null}
                onChange={(id) => id && setWorkspaceId(id)}
              />
            </fieldset>
          )}
        </div>
      </div>
      {guardada ? (
        <YaGuardada
          guardada={guardada}
          seVe={guardada.workspaceId === selectedWorkspaceId}
          onCerrar={onCerrar}
        />
      ) : (
        <OpcionesDeDestino
          guardando={guardando}
          onElegir={(destino) => workspaceId && void guardar(destino, workspaceId, titulo)}
        />
      )}
      {error && (
        <p role="alert" className={styles.error}>
          {error}
        </p>
      )}
    </MarcoDeModal>
  );
}

interface YaGuardadaProps {
  guardada: Guardada;
  /** It lies in the workspace that is open. */
  seVe: boolean;
  onCerrar: () => void;
}

function YaGuardada({ guardada, seVe, onCerrar }: YaGuardadaProps) {
  const destino = DESTINOS_DE_CAPTURA.find(({ id }) => id === guardada.destino);
  const see = () => {
    mostrar(guardada);
    onCerrar();
  };
  return (
    <div role="status" className={styles.done}>
      <Check size={18} aria-hidden="true" className={styles.check} />
      <span className={styles.doneText}>
        {traducir('Guardada como {{que}}.', { que: destino?.titulo.toLowerCase() ?? '' })}
      </span>
      {seVe && <Button onClick={see}>{traducir('Ver')}</Button>}
      <Button variant="primary" onClick={onCerrar}>
        {traducir('Listo')}
      </Button>
    </div>
  );
}

function mostrar({ destino, id }: Guardada) {
  if (destino === 'documento') sendWindowEvent('qv:chat-open-document', { id });
  else if (destino === 'clip') sendWindowEvent('qv:open-clip', { id });
  else sendWindowEvent('qv:ir-a-seccion', { seccion: 'files' });
}
