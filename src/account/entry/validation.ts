import { traducir } from '../../i18n';
import { esEmailValido } from '../../records/email';

export type FieldErrors<Name extends string> = Partial<Record<Name, string>>;

export function errorDeEmail(email: string): string | undefined {
  if (!email) return traducir('Escribí tu email');
  if (!esEmailValido(email)) return traducir('Ese email no parece válido');
}

/** Someone who signs in has a password already, perhaps from before today's rules. */
export function errorDeContrasenaExistente(password: string): string | undefined {
  if (!password) return traducir('Escribí una contraseña');
  if (password.length < 6) return traducir('La contraseña tiene que tener al menos 6 caracteres');
}

export function errorDeContrasenaNueva(password: string): string | undefined {
  if (!password) return traducir('Escribí una contraseña');
  if (password.length < 8) return traducir('La contraseña tiene que tener al menos 8 caracteres');
  if (!/[a-z]/.test(password)) return traducir('La contraseña tiene que tener minúsculas');
  if (!/[A-Z]/.test(password)) return traducir('La contraseña tiene que tener mayúsculas');
  if (!/[0-9]/.test(password)) return traducir('La contraseña tiene que tener números');
}

/** Leads the person to the first field to mend; the inputs carry the names of the errors. */
export function enfocarPrimerError(form: HTMLFormElement, errors: FieldErrors<string>): boolean {
  const first = [...form.elements].find(
    (field) => field instanceof HTMLElement && errors[field.getAttribute('name') ?? ''],
  );
  if (first instanceof HTMLElement) first.focus();
  return first !== undefined;
}
