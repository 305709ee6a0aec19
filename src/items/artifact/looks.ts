import { AppWindow, Code, FileText, Image, type LucideIcon } from 'lucide-react';
import { traducir } from '../../i18n';
import type { Artifact } from '../../records/artifact';

interface ArtifactOrigin {
  etiqueta: string;
  color: string;
  /** The address of a small picture. */
  logo?: string;
}

const UNKNOWN: ArtifactOrigin = {
  etiqueta: traducir('Asistente'),
  color: 'var(--text-secondary)',
};

/** The assistants that artifacts come from, by the keys that they are stored with. */
export const ARTIFACT_ORIGINS: Record<string, ArtifactOrigin> = {
  claude: { etiqueta: 'Claude', color: '#d97757' },
  chatgpt: { etiqueta: 'ChatGPT', color: '#10a37f' },
  gemini: { etiqueta: 'Gemini', color: '#4285f4' },
  desconocido: UNKNOWN,
};

export const originOf = (origen: string): ArtifactOrigin =>
  (Object.hasOwn(ARTIFACT_ORIGINS, origen) && ARTIFACT_ORIGINS[origen]) || UNKNOWN;

export const ARTIFACT_TYPE_ICONS: Record<string, LucideIcon> = {
  html: AppWindow,
  svg: Image,
  markdown: FileText,
  codigo: Code,
};

export const iconOfArtifact = (tipo: string): LucideIcon =>
  (Object.hasOwn(ARTIFACT_TYPE_ICONS, tipo) && ARTIFACT_TYPE_ICONS[tipo]) || AppWindow;

/** What it is, in the colour of whoever made it. */
export const lookOfArtifact = ({ tipo, origen }: Pick<Artifact, 'tipo' | 'origen'>) => ({
  Icono: iconOfArtifact(tipo),
  color: originOf(origen).color,
});
