/*
 * Shows an entity's description and saves it while somebody writes. Until the field is first
 * focused it follows the stored text; from then on it shows the typed one, which `useAutosave`
 * saves after a quiet spell or on blur. A saving sends the text it started from along with the new
 * one, and what comes back becomes the start of the next.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useId, useRef, useState } from 'react';
import { updateKnowledgeEntity } from '../../backend/calls/atlas';
import { useAuth } from '../../backend/session';
import { United, useAutosave } from '../../backend/typedText';
import { traducir } from '../../i18n';
import { SaveStatusPill } from '../../items/header';
import type { KnowledgeEntity } from '../../records/entity';
import { mergePlainText } from '../../records/mergeContents';
import { GrowingTextarea } from '../../ui/GrowingTextarea';
import { useAtlasHost } from '../contexts';
import { changeEntities, withChanged } from '../operations/changeEntities';
import styles from './FichaDeEntidad.module.css';
import { textoDeDescripcion } from './textoDeDescripcion';

/** Each saving is told in the atlas' history: mostly the person has left the field by then. */
const QUIET_MS = 10_000;

/** What people themselves say about an entity. Assistants read it, too. */
export function Descripcion({ entity }: { entity: KnowledgeEntity }) {
  const { workspaceId, canWrite } = useAtlasHost();
  const client = useQueryClient();
  const { getToken } = useAuth();
  const titleId = useId();
  const stored = entity.context ?? '';
  // Until somebody goes there, it is what others write.
  const [typed, setTyped] = useState<string>();
  // The stored text that the typed one builds on, sent as `context_base`. A ref, because changing
  // it need not draw anything.
  const saved = useRef('');
  const { saveState, flush } = useAutosave(
    typed === undefined ? null : textoDeDescripcion(workspaceId, entity.id),
    typed,
    async (context) => {
      const { data } = await changeEntities(client, workspaceId, {
        save: () =>
          updateKnowledgeEntity(
            workspaceId,
            entity.id,
            { context, context_base: saved.current },
            getToken(),
          ),
        // The answer's fields go over those of the entity, so the lists show what was stored and
        // not what was sent.
        settle: (rows, { data }) => withChanged(rows, { ...entity, ...data }),
      });
      const stored = data.context ?? '';
      // Has to follow each saving: with an old base, the next one would claim to start from a text
      // that is no longer stored.
      saved.current = stored;
      // If the stored text is the one sent, there is nothing to hand back. If it differs, the
      // field is given the stored one.
      return stored === context ? undefined : new United(stored);
    },
    QUIET_MS,
    { onNewer: setTyped, merge: mergePlainText },
  );
  // Who can't write sees no empty field.
  if (!canWrite && !stored) return null;
  return (
    <section className={styles.own}>
      <h3 id={titleId}>
        {traducir('Descripción')} <SaveStatusPill state={saveState} variant="compact" />
      </h3>
      <GrowingTextarea
        aria-labelledby={titleId}
        rows={1}
        readOnly={!canWrite}
        placeholder={traducir('Lo que conviene saber, en tus palabras…')}
        value={typed ?? stored}
        onFocus={() => {
          // Only the first focus takes over the stored text. Doing it again would replace what was
          // typed by what is stored.
          if (!canWrite || typed !== undefined) return;
          saved.current = stored;
          setTyped(stored);
        }}
        onChange={({ target }) => setTyped(target.value)}
        onBlur={flush}
      />
    </section>
  );
}
