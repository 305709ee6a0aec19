import { updateUserProfile } from '../backend/calls/workspaces';
import { useAuth } from '../backend/session';
import { cambiarIdioma, idiomaActual, normalizarIdioma, traducir } from '../i18n';
import { GrupoDeOpciones } from '../ui/kit';

const LANGUAGES = [
  { v: 'es', label: '🇪🇸 Español' },
  { v: 'en', label: '🇬🇧 English' },
] as const;

/** The page loads anew in the language that is chosen; so do the person's other devices. */
export function LanguageSetting() {
  const { token, updateUser } = useAuth();
  const choose = (value: string) => {
    const language = normalizarIdioma(value);
    if (!language || language === idiomaActual()) return;
    updateUserProfile({ language }, token).catch((error: unknown) => {
      console.error('[settings] no se pudo guardar el idioma:', error);
    });
    updateUser({ language });
    cambiarIdioma(language);
  };
  return (
    <section>
      <h3>{traducir('Idioma de la aplicación')}</h3>
      <GrupoDeOpciones
        opciones={LANGUAGES}
        valor={idiomaActual()}
        etiqueta={traducir('Idioma de la aplicación')}
        onCambiar={choose}
      />
    </section>
  );
}
