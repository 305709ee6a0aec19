import type { EntityTypeKey } from '../records/entity';
import { useTheme } from '../ui/theme';
import { entityColors } from './colours';
import { ICONOS_DE_TIPO, typeLabel } from './types';

/** What kind of entity something is, as a sign. */
export function TypeIcon({ tipo = 'project', size = 13 }: { tipo?: EntityTypeKey; size?: number }) {
  const { isDark } = useTheme();
  const Icono = ICONOS_DE_TIPO[tipo];
  const { text } = entityColors(tipo, isDark);
  return <Icono size={size} role="img" aria-label={typeLabel(tipo)} style={{ color: text }} />;
}
