import { Plus } from 'lucide-react';
import { useState } from 'react';
import { entityTypeColors } from '../../entities/colours';
import { etiquetasDeTipo, ICONOS_DE_TIPO } from '../../entities/types';
import { traducir } from '../../i18n';
import { EMAIL_DE_EJEMPLO } from '../../items/share/FilaDeInvitar';
import { esEmailValido } from '../../records/email';
import type { EntityTypeKey } from '../../records/entity';
import { Field, TextInput } from '../../ui/Field';
import { MarcoDeModal } from '../../ui/kit';
import { useCreateEntity } from '../operations/useCreateEntity';
import styles from './NewTagDialog.module.css';

const TYPES = ['person', 'organization', 'project', 'entity'] as const satisfies EntityTypeKey[];

/** Makes somebody or something new, and with a person's address invites them. */
export function NewTagDialog({ onClose }: { onClose: () => void }) {
  const [name, setName] = useState('');
  const [type, setType] = useState<EntityTypeKey>('person');
  const [typed, setTyped] = useState('');
  const [isSaving, setSaving] = useState(false);
  const create = useCreateEntity();
  const email = type === 'person' ? typed.trim() : '';
  const isWrong = email !== '' && !esEmailValido(email);
  const mayCreate = name.trim() !== '' && !isWrong;

  async function submit() {
    if (!mayCreate || isSaving) return;
    setSaving(true);
    if (await create({ name: name.trim(), type, email })) onClose();
    else setSaving(false);
  }
  return (
    <MarcoDeModal
      Icono={Plus}
      titulo={traducir('Nueva etiqueta')}
      ancho={500}
      conCruz
      sinGuardar={name !== ''}
      descartaConEscape
      onCerrar={onClose}
      pie={{
        confirmar: isSaving ? traducir('Creando…') : traducir('Crear etiqueta'),
        deshabilitado: !mayCreate,
        cargando: isSaving,
        onConfirmar: () => void submit(),
      }}
    >
      <form
        className={styles.form}
        onSubmit={(event) => {
          event.preventDefault();
          void submit();
        }}
      >
        <TextInput
          data-foco=""
          value={name}
          placeholder={traducir('Nombre de la etiqueta…')}
          aria-label={traducir('Nombre de la etiqueta…')}
          autoComplete="off"
          onChange={({ target }) => setName(target.value)}
        />
        <div className={styles.types}>
          {TYPES.map((each) => {
            const Icono = ICONOS_DE_TIPO[each];
            return (
              <button
                key={each}
                type="button"
                aria-pressed={each === type}
                className={styles.type}
                style={{ '--own': entityTypeColors[each] } as object}
                onClick={() => setType(each)}
              >
                <Icono size={14} aria-hidden="true" />
                {etiquetasDeTipo()[each]}
              </button>
            );
          })}
        </div>
        {type === 'person' && (
          <Field
            label={traducir('Email del usuario (opcional) — para vincularlo')}
            error={
              isWrong
                ? traducir('Ingresá un email válido (ej: {{email}}).', { email: EMAIL_DE_EJEMPLO })
                : undefined
            }
            hint={traducir(
              'Si ponés un email registrado, esta persona queda vinculada a esa cuenta (le llega la invitación para aceptar).',
            )}
          >
            <TextInput
              type="email"
              value={typed}
              placeholder={EMAIL_DE_EJEMPLO}
              autoComplete="off"
              onChange={({ target }) => setTyped(target.value)}
            />
          </Field>
        )}
        {/* Enter in a field creates, though the button stands in the dialog's foot. */}
        <button type="submit" hidden tabIndex={-1} />
      </form>
    </MarcoDeModal>
  );
}
