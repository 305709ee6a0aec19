import { Mail, Plug, Settings2 } from 'lucide-react';
import { type FormEvent, useState } from 'react';
import { updateWorkspace } from '../backend/calls/workspaces';
import { useAuth } from '../backend/session';
import { TIPOS_DE_WORKSPACE, tipoGuardado } from '../backend/workspace/kinds';
import { traducir } from '../i18n';
import { IS_NATIVE } from '../platform/detect';
import type { WorkspaceRecord } from '../records/workspace';
import { Button } from '../ui/Button';
import { Field, TextInput } from '../ui/Field';
import { GrupoDeOpciones, ModalConSecciones } from '../ui/kit';
import { useConfirmacion } from '../ui/useConfirmacion';
import { DigestTab } from './digest/DigestTab';
import { IntegrationsTab } from './integrations/IntegrationsTab';
import styles from './Settings.module.css';

/** Outside tools are connected from the web alone. */
const SECTIONS = [
  { id: 'general', label: traducir('General'), icon: Settings2 },
  { id: 'momentum', label: 'Digest', icon: Mail },
  ...(IS_NATIVE
    ? []
    : [{ id: 'integrations', label: traducir('Integraciones'), icon: Plug } as const]),
] as const;
type Section = (typeof SECTIONS)[number]['id'];

interface WorkspaceSettingsModalProps {
  workspace: WorkspaceRecord;
  /** What it opens at; a section that isn't there counts as the first. */
  initialTab?: string | undefined;
  initialView?: string | null | undefined;
  onSuccess: () => void;
  onClose: () => void;
  onRequestDelete: (workspace: WorkspaceRecord) => void;
}

/** What belongs to one workspace: its name and what it is for. */
export function WorkspaceSettingsModal({
  workspace,
  initialTab,
  initialView,
  onSuccess,
  onClose,
  onRequestDelete,
}: WorkspaceSettingsModalProps) {
  const { getToken } = useAuth();
  const [active, setActive] = useState<Section>(
    SECTIONS.find(({ id }) => id === initialTab)?.id ?? 'general',
  );
  const [name, setName] = useState(workspace.name);
  const [isRefused, setRefused] = useState(false);
  const [use, setUse] = useState(workspace.settings.ws_type ?? 'work');
  const { ocupado, error, ejecutar } = useConfirmacion(async () => {
    const kind = { settings: { ws_type: use }, workspace_type: tipoGuardado(use) };
    const saved = await updateWorkspace(workspace.id, { name: name.trim(), ...kind }, getToken());
    if (!saved) throw new Error(traducir('No se pudo guardar el cambio.'));
    onSuccess();
  }, true);

  const submit = (event: FormEvent) => {
    event.preventDefault();
    setRefused(!name.trim());
    if (name.trim()) void ejecutar();
  };
  return (
    <ModalConSecciones
      open
      onClose={onClose}
      closeDisabled={ocupado}
      cargando={ocupado}
      icon={Settings2}
      title={traducir('Editar Workspace')}
      subtitle={workspace.name}
      items={SECTIONS}
      active={active}
      onSelect={setActive}
      width={940}
      height="min(700px, 90 * var(--vh))"
    >
      {active === 'integrations' && (
        <IntegrationsTab workspaceId={workspace.id} initialView={initialView} />
      )}
      {active === 'momentum' && <DigestTab workspaceId={workspace.id} onClose={onClose} />}
      {active === 'general' && (
        <form className={styles.form} onSubmit={submit}>
          <Field
            label={traducir('Nombre')}
            error={isRefused && !name.trim() && traducir('El nombre es requerido')}
          >
            <TextInput
              data-foco=""
              placeholder={traducir('Ej: Mi Equipo')}
              value={name}
              onChange={(event) => setName(event.target.value)}
            />
          </Field>
          <GrupoDeOpciones
            opciones={TIPOS_DE_WORKSPACE.map(({ value, icon, label }) => ({
              v: value,
              label: `${icon} ${label}`,
            }))}
            valor={use}
            etiqueta={traducir('¿Para qué lo usás?')}
            ayuda={traducir('¿Para qué lo usás?')}
            onCambiar={setUse}
          />
          {error && (
            <p role="alert" className={styles.error}>
              {error}
            </p>
          )}
          <footer className={styles.footer}>
            {workspace.role === 'owner' && (
              <Button
                variant="danger"
                disabled={ocupado}
                onClick={() => onRequestDelete(workspace)}
              >
                {traducir('Eliminar')}
              </Button>
            )}
            <Button disabled={ocupado} onClick={onClose}>
              {traducir('Cancelar')}
            </Button>
            <Button type="submit" variant="primary" busy={ocupado}>
              {traducir('Guardar')}
            </Button>
          </footer>
        </form>
      )}
    </ModalConSecciones>
  );
}
