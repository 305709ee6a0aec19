import { traducir } from '../../../i18n';
import { Button } from '../../Button';
import styles from './SearchedFor.module.css';

interface SearchedForProps {
  text: string;
  onClear: () => void;
}

/** Says over a list that it is being searched, while the field for that is out of sight. */
export const SearchedFor = ({ text, onClear }: SearchedForProps) => (
  <p className={styles.searched}>
    <span>{traducir('Buscando «{{text}}»', { text })}</span> ·
    <Button size="sm" variant="quiet" onClick={onClear}>
      {traducir('Limpiar')}
    </Button>
  </p>
);
