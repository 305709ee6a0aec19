import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { bringIntoView } from '../../ui/bringIntoView';
import { Field, PasswordInput, TextArea, TextInput } from '../../ui/Field';
import { HELP_URL, REASONS, type Reason } from './reasons';
import styles from './steps.module.css';
import { type AccountDeletion, CONFIRMATION_WORD } from './useAccountDeletion';

export function ScopeStep() {
  return (
    <>
      <h2>{traducir('Esto no se puede deshacer')}</h2>
      <p>
        {traducir(
          'Al eliminar tu cuenta se borra todo tu contenido de forma permanente. No hay período de gracia ni forma de recuperarlo después.',
        )}
      </p>
      <ListaDeAlcance
        title={traducir('Qué se elimina')}
        items={[
          traducir('Tu cuenta y tu perfil.'),
          traducir('Tus notas diarias, documentos y tareas.'),
          traducir('Tus reuniones y sus grabaciones.'),
          traducir('Tus espacios de trabajo y todo su contenido.'),
          traducir('Los archivos que hayas subido.'),
        ]}
      />
      <ListaDeAlcance
        title={traducir('Qué pasa con lo compartido')}
        items={[
          traducir(
            'Los espacios que compartís con otras personas no se borran: se transfieren al miembro más antiguo.',
          ),
        ]}
      />
    </>
  );
}

function ListaDeAlcance({ title, items }: { title: string; items: string[] }) {
  return (
    <section className={styles.scope}>
      <h3>{title}</h3>
      <ul>
        {items.map((item) => (
          <li key={item}>{item}</li>
        ))}
      </ul>
    </section>
  );
}

export function ReasonStep({ deletion }: { deletion: AccountDeletion }) {
  const { reason: chosen, setReasonId } = deletion;
  return (
    <>
      <h2>{traducir('¿Por qué te vas?')}</h2>
      <p>{traducir('Elegí un motivo para continuar. Nos sirve para mejorar.')}</p>
      <div className={styles.reasons}>
        {REASONS.map((reason) => (
          <label key={reason.id}>
            <input
              type="radio"
              name="reason"
              data-foco={reason === (chosen ?? REASONS[0]) || undefined}
              checked={reason === chosen}
              onChange={() => setReasonId(reason.id)}
            />
            {reason.label}
          </label>
        ))}
      </div>
      {chosen && <Detail key={chosen.id} reason={chosen} deletion={deletion} />}
    </>
  );
}

function Detail({ reason, deletion }: { reason: Reason; deletion: AccountDeletion }) {
  return (
    // Below a list that fills the dialog nobody would see what there is still to fill in.
    <div ref={reason.needsDetail ? bringIntoView : undefined}>
      <Field label={detailLabel(reason)} className={styles.field}>
        <TextArea
          rows={reason.detailLabel ? 2 : 3}
          maxLength={1000}
          value={deletion.detail}
          onChange={(event) => deletion.setDetail(event.target.value)}
        />
      </Field>
      {reason.helpLabel && HELP_URL && (
        <a className={styles.help} href={HELP_URL} target="_blank" rel="noopener noreferrer">
          <strong>{reason.helpLabel}</strong>
          <small>{traducir('Quizás lo que buscabas ya está.')}</small>
        </a>
      )}
    </div>
  );
}

function detailLabel({ detailLabel, needsDetail }: Reason): string {
  if (detailLabel) return detailLabel;
  return needsDetail
    ? traducir('Contanos un poco más')
    : traducir('¿Algo más que quieras contarnos? (opcional)');
}

export function ConfirmStep({ deletion }: { deletion: AccountDeletion }) {
  const { user } = useAuth();
  const { word, setWord, password, setPassword, asksPassword, deleting } = deletion;
  return (
    <>
      <h2>{traducir('Última confirmación')}</h2>
      <p>{traducir('Al confirmar se borra todo de inmediato. No vas a poder recuperarlo.')}</p>
      <Field
        className={styles.field}
        label={
          <>
            {traducir('Escribí')} <strong>{CONFIRMATION_WORD}</strong> {traducir('para confirmar')}
          </>
        }
      >
        <TextInput
          data-foco=""
          autoComplete="off"
          spellCheck={false}
          placeholder={CONFIRMATION_WORD}
          value={word}
          readOnly={deleting}
          onChange={(event) => setWord(event.target.value)}
        />
      </Field>
      {asksPassword && (
        <Field label={`${traducir('Contraseña de')} ${user?.email ?? ''}`} className={styles.field}>
          <PasswordInput
            autoFocus
            autoComplete="current-password"
            value={password}
            readOnly={deleting}
            onChange={(event) => setPassword(event.target.value)}
          />
        </Field>
      )}
    </>
  );
}
