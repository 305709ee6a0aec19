import { updateUserProfile } from '../backend/calls/workspaces';
import { useAuth } from '../backend/session';
import { cambiarIdioma, idiomaActual, normalizarIdioma, traducir } from '../i18n';
import { mostrarError } from '../ui/kit';
import { serverAnswers } from '../ui/reload';
import { SelectorDeOpciones } from '../ui/SelectorDeOpciones';
import { useTheme } from '../ui/theme';

const LANGUAGES = [
  { id: 'es', label: '🇪🇸 Español' },
  { id: 'en', label: '🇬🇧 English' },
] as const;

/** The page loads anew in the language that is chosen; so do the person's other devices. */
export function LanguageSetting() {
  const { token, updateUser } = useAuth();
  const { theme } = useTheme();
  const choose = async (value: string) => {
    const language = normalizarIdioma(value);
    if (!language || language === idiomaActual()) return;
    // The page that still works would give way to the browser's error page.
    if (!(await serverAnswers())) {
      mostrarError(traducir('El servidor no responde. Revisá tu conexión y probá de nuevo.'));
      return;
    }
    updateUserProfile({ language }, token).catch((error: unknown) => {
      console.error('[settings] no se pudo guardar el idioma:', error);
    });
    updateUser({ language });
    cambiarIdioma(language);
  };
  return (
    <section>
      <h3>{traducir('Idioma de la aplicación')}</h3>
      <SelectorDeOpciones
        opciones={LANGUAGES}
        valor={idiomaActual()}
        theme={theme}
        comoCampo
        ancho={240}
        etiqueta={traducir('Idioma de la aplicación')}
        onChange={(value) => void choose(value)}
      />
    </section>
  );
}
