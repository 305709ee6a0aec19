import { MentionChip } from '../../entities/MentionChip';
import { entityPillStyle } from '../../entities/pillStyle';
import type { RecapEntity } from '../../records/meeting';
import { useTheme } from '../../ui/theme';
import styles from './RecapListRow.module.css';

const FIRST_TYPES = ['category', 'project', 'organization', 'person'];
const MOST_OF_A_TYPE = 3;
const NARROW = { maxWidth: 150 };

/** What a recap is about: a few of each type, and how many more there are. */
export function EntityChips({ entities }: { entities: readonly RecapEntity[] }) {
  const { isDark } = useTheme();
  if (entities.length === 0) return null;
  const types = new Set([...FIRST_TYPES, ...entities.map(({ type }) => type)]);
  return (
    <div className={styles.chips}>
      {[...types].flatMap((type) => {
        const ofType = entities.filter((entity) => entity.type === type);
        const more = ofType.length - MOST_OF_A_TYPE;
        return [
          ...ofType
            .slice(0, MOST_OF_A_TYPE)
            .map(({ id, name }) => (
              <MentionChip key={`${type}${id}`} id={id} nombre={name} tipo={type} estilo={NARROW} />
            )),
          more > 0 && (
            <span key={type} title={`+${more}`} style={entityPillStyle(type, isDark)}>
              +{more}
            </span>
          ),
        ];
      })}
    </div>
  );
}
