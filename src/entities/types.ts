import { Building2, FolderKanban, Hash, type LucideIcon, Tag, User } from 'lucide-react';
import { traducir } from '../i18n';
import type { EntityTypeKey } from '../records/entity';

export const ICONOS_DE_TIPO: Record<EntityTypeKey | 'client', LucideIcon> = {
  person: User,
  organization: Building2,
  client: Building2,
  project: FolderKanban,
  category: Tag,
  entity: Hash,
};

const LABELS: Readonly<Record<string, string>> = {
  person: traducir('Persona'),
  organization: traducir('Organización'),
  project: traducir('Proyecto'),
  category: traducir('Tema'),
  entity: traducir('Etiqueta'),
};

export const typeLabel = (type: string): string => LABELS[type] ?? traducir('Etiqueta');
