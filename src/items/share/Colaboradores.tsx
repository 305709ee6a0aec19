import { useEffect, useId, useState } from 'react';
import { traducir } from '../../i18n';
import type { Permission } from '../../records/sharing';
import { Checkbox } from '../../ui/Field';
import { Spinner } from '../../ui/Spinner';
import { textoDeError } from '../../ui/textoDeError';
import styles from './Compartir.module.css';
import { CompartirConEquipo } from './CompartirConEquipo';
import { EMAIL_DE_EJEMPLO, FilaDeInvitar } from './FilaDeInvitar';
import { PersonaConAcceso } from './PersonaConAcceso';
import { textoDeInvitacion } from './textoDeInvitacion';
import { TEXTOS } from './textos';
import { useGente } from './useGente';

interface ColaboradoresProps {
  recurso: 'document' | 'meeting';
  id: number;
  /** Whoever doesn't only adds people. */
  administra: boolean;
  alAbrirTeams: () => void;
  onPuedeInvitar: (puede: boolean) => void;
}

/** The people with whom a document or recap is written, and the teams that have it. */
export function Colaboradores({
  recurso,
  id,
  administra,
  alAbrirTeams,
  onPuedeInvitar,
}: ColaboradoresProps) {
  const titleId = useId();
  const { gente, cargando, ilegible, puedeInvitar, error, setError, ...people } = useGente(
    recurso,
    id,
  );
  useEffect(() => onPuedeInvitar(puedeInvitar), [onPuedeInvitar, puedeInvitar]);
  const texts = TEXTOS[recurso];
  const isDocument = recurso === 'document';

  // What the last person got is what the next one gets, until it is said here.
  const [chosenTree, setChosenTree] = useState<boolean | null>(null);
  const includesTree = chosenTree ?? gente[0]?.include_tree ?? true;

  async function invitar(email: string, permission: Permission) {
    try {
      await people.invitar(email, { permission, ...(isDocument && { includeTree: includesTree }) });
      return true;
    } catch (failure) {
      setError(textoDeInvitacion(failure, traducir('No se pudo compartir')));
      return false;
    }
  }

  async function cambiarArbol(include: boolean) {
    setChosenTree(include);
    if (!administra || gente.length === 0) return;
    try {
      await people.incluirArbol(include);
    } catch (failure) {
      setChosenTree(!include);
      setError(textoDeError(failure, traducir('No se pudo actualizar')));
    }
  }

  return (
    <section className={styles.card} aria-labelledby={titleId}>
      <header className={styles.title}>
        <h3 id={titleId}>{traducir('Colaboradores')}</h3>
        <span className={styles.live}>{traducir('EN VIVO')}</span>
      </header>
      {puedeInvitar && (
        <>
          <p className={styles.help}>{texts.invitacion}</p>
          <FilaDeInvitar
            idDeEmails={texts.idDeEmails}
            onInvitar={invitar}
            onEscribir={() => setError('')}
            onEmailInvalido={() =>
              setError(
                traducir('Ingresá un email válido (ej: {{email}}).', { email: EMAIL_DE_EJEMPLO }),
              )
            }
          />
        </>
      )}
      {isDocument && puedeInvitar && (
        <Checkbox checked={includesTree} onChange={cambiarArbol}>
          {traducir('Incluir sub-documentos (todo el árbol)')}
        </Checkbox>
      )}
      {(error || ilegible) && (
        <p role="alert" className={styles.error}>
          {error ||
            (puedeInvitar
              ? textoDeError(ilegible, traducir('No se pudo cargar la lista'))
              : texts.sinPermiso)}
        </p>
      )}
      {cargando && <Spinner size="sm" label={traducir('Cargando…')} />}
      {gente.length > 0 && (
        <ul className={styles.list}>
          {gente.map((persona) => (
            <PersonaConAcceso
              key={persona.user_id}
              persona={persona}
              {...((administra || persona.es_mio) && {
                onPermiso: () => people.alternarPermiso(persona),
                async onQuitar() {
                  if (await people.quitar(persona)) setError(texts.siguePorTeam);
                },
              })}
            />
          ))}
        </ul>
      )}
      {administra && (
        <CompartirConEquipo
          recurso={recurso}
          recursoId={id}
          incluirArbol={includesTree}
          alAbrirTeams={alAbrirTeams}
        />
      )}
    </section>
  );
}
