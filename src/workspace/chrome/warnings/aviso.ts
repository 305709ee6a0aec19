/** A warning about the workspace; some sources send nothing but its text. */
export type AvisoDeWorkspace =
  string | { id?: string; message?: string; text?: string; level?: string };

export function textoDeAviso(aviso: AvisoDeWorkspace): string {
  return typeof aviso === 'string' ? aviso : (aviso.message ?? aviso.text ?? '');
}

/** Under this key a warning is dismissed. */
export function claveDeAviso(aviso: AvisoDeWorkspace): string {
  return (typeof aviso === 'string' ? undefined : aviso.id) ?? textoDeAviso(aviso);
}
