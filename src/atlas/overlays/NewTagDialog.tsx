import { Plus } from 'lucide-react';
import { useState } from 'react';
import { entityTypeColors } from '../../entities/colours';
import { findEntity } from '../../entities/findEntity';
import { ICONOS_DE_TIPO, typeLabel } from '../../entities/types';
import { traducir } from '../../i18n';
import { EMAIL_DE_EJEMPLO } from '../../items/share/FilaDeInvitar';
import { esEmailValido } from '../../records/email';
import { type EntityTypeKey, type KnowledgeEntity, tipoDeEntidad } from '../../records/entity';
import { normalizarNombre } from '../../records/names';
import { Button } from '../../ui/Button';
import { Field, TextInput } from '../../ui/Field';
import { MarcoDeModal } from '../../ui/kit';
import { useAlive } from '../../ui/useAlive';
import { useAtlasActions, useAtlasData } from '../contexts';
import { useCreateEntity } from '../operations/useCreateEntity';
import styles from './NewTagDialog.module.css';

const TYPES = ['person', 'organization', 'project', 'entity'] as const satisfies EntityTypeKey[];

/** Makes somebody or something new, and with a person's address invites them. */
export function NewTagDialog({ onClose }: { onClose: () => void }) {
  const [name, setName] = useState('');
  const [type, setType] = useState<EntityTypeKey>('person');
  const [typed, setTyped] = useState('');
  const [isSaving, setSaving] = useState(false);
  /** The id of whoever is called so, too, and isn't meant. */
  const [isOther, setOther] = useState<KnowledgeEntity['id'] | null>(null);
  const { onSelectEntity } = useAtlasActions();
  const create = useCreateEntity();
  const isOpen = useAlive();
  const email = type === 'person' ? typed.trim() : '';
  const isWrong = email !== '' && !esEmailValido(email);
  const { known, isItsName } = useKnownByName(name);
  const isTaken = known !== null && (isItsName || isOther !== known.id);
  const mayCreate = name.trim() !== '' && !isWrong && !isTaken;

  async function submit() {
    if (!mayCreate || isSaving) return;
    setSaving(true);
    const made = await create({ name: name.trim(), type, email });
    // Whoever didn't wait for it has gone on elsewhere.
    if (!isOpen()) return;
    if (made) {
      onSelectEntity(made);
      onClose();
    } else setSaving(false);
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
        {known && (
          <div className={styles.known} role="status">
            {isItsName
              ? traducir('«{{n}}» ya está en el Atlas. Tipo: {{tipo}}.', {
                  n: known.canonical_name,
                  tipo: typeLabel(tipoDeEntidad(known)),
                })
              : traducir('¿Es «{{n}}» o una nueva?', { n: known.canonical_name })}
            <Button
              size="sm"
              onClick={() => {
                onSelectEntity(known);
                onClose();
              }}
            >
              {traducir('Abrir «{{n}}»', { n: known.canonical_name })}
            </Button>
            {!isItsName && (
              <Button
                size="sm"
                aria-pressed={isOther === known.id}
                onClick={() => setOther(isOther === known.id ? null : known.id)}
              >
                {traducir('Es una nueva')}
              </Button>
            )}
          </div>
        )}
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
                {typeLabel(each)}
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

/** Who has this name already, as their own or as a further one. What nobody confirmed gives way. */
function useKnownByName(name: string) {
  const { allEntities } = useAtlasData();
  const confirmed = allEntities.filter(({ confianza }) => confianza !== 'sombra');
  const known = findEntity(confirmed, { nombre: name });
  const isItsName = normalizarNombre(known?.canonical_name) === normalizarNombre(name);
  return { known, isItsName };
}
