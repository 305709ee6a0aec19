import { UserPlus } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../i18n';
import { esEmailValido } from '../../records/email';
import type { Permission } from '../../records/sharing';
import { Button } from '../../ui/Button';
import { TextInput } from '../../ui/Field';
import { Spoken } from '../../ui/Spoken';
import styles from './Compartir.module.css';
import { PermisoConmutable } from './Permiso';
import { useEmailsSugeridos } from './useEmailsSugeridos';

interface FilaDeInvitarProps {
  /** Of the list of addresses that the field offers. */
  idDeEmails: string;
  /** Answers whether the person was added: then the field is emptied. */
  onInvitar: (email: string, permission: Permission) => Promise<boolean>;
  onEscribir?: () => void;
  /** Somebody has gone on from the field, with this in it. */
  onEscrito?: (email: string) => void;
  /** The button is off then, but Enter isn't. */
  onEmailInvalido?: () => void;
  /** Addresses that needn't be offered. */
  yaEstan?: ReadonlySet<string | undefined>;
  rotulo?: string;
  placeholder?: string;
  /** Of the chip that says what they may do; without a text it has that of every such chip. */
  tituloDePermiso?: (permission: Permission) => string | undefined;
  /** Why nobody can be added now. */
  bloqueado?: string;
}

/** An address, what its owner may do, and the button that lets them in. */
export function FilaDeInvitar({
  idDeEmails,
  onInvitar,
  onEscribir,
  onEscrito,
  onEmailInvalido,
  yaEstan,
  rotulo = traducir('Invitar'),
  placeholder = EMAIL_DE_EJEMPLO,
  tituloDePermiso = () => traducir('Cambiar permiso (Editar / Ver)'),
  bloqueado,
}: FilaDeInvitarProps) {
  const [email, setEmail] = useState('');
  const [permission, setPermission] = useState<Permission>('edit');
  const [isInviting, setInviting] = useState(false);
  const [added, setAdded] = useState('');
  const emails = useEmailsSugeridos().filter((known) => !yaEstan?.has(known));
  const address = email.trim();

  async function invitar() {
    if (!address || isInviting || bloqueado) return;
    if (!esEmailValido(address)) return onEmailInvalido?.();
    setInviting(true);
    if (await onInvitar(address, permission)) {
      setEmail('');
      setAdded(address);
    }
    setInviting(false);
  }

  return (
    <form
      className={styles.invite}
      onSubmit={(event) => {
        event.preventDefault();
        void invitar();
      }}
    >
      <div className={styles.address}>
        <TextInput
          // The button tells what is wrong with it, in words of its own.
          type="text"
          inputMode="email"
          autoComplete="off"
          autoCapitalize="none"
          spellCheck={false}
          list={idDeEmails}
          aria-label={traducir('Email de la persona')}
          placeholder={placeholder}
          value={email}
          onChange={(event) => {
            setEmail(event.target.value);
            setAdded('');
            onEscribir?.();
          }}
          onBlur={() => onEscrito?.(address)}
          onKeyDown={(event) => {
            if (event.key !== 'Enter' || event.nativeEvent.isComposing) return;
            // A browser sends no form whose button is off, and nobody would hear what is wrong.
            event.preventDefault();
            void invitar();
          }}
        />
        <datalist id={idDeEmails}>
          {emails.map((known) => (
            <option key={known} value={known} />
          ))}
        </datalist>
        <PermisoConmutable
          permission={permission}
          title={tituloDePermiso(permission)}
          onClick={() => setPermission(permission === 'view' ? 'edit' : 'view')}
        />
      </div>
      <Button
        type="submit"
        variant="primary"
        busy={isInviting}
        disabled={Boolean(bloqueado) || !esEmailValido(address)}
        title={bloqueado}
        icon={<UserPlus size={15} />}
      >
        {rotulo}
      </Button>
      <Spoken>{added && traducir('Se sumó {{email}}', { email: added })}</Spoken>
    </form>
  );
}

export const EMAIL_DE_EJEMPLO = traducir('ana@empresa.com');
