import { PRIVACY_URL, TERMS_URL } from '../backend/terms';
import { traducir } from '../i18n';
import { Checkbox } from '../ui/Field';

interface CasillaProps {
  checked: boolean;
  onChange: (checked: boolean) => void;
  disabled?: boolean;
  error?: string | null;
}

export function CasillaDeTerminos({ checked, onChange, disabled = false, error }: CasillaProps) {
  return (
    <Checkbox
      name="terminos"
      checked={checked}
      onChange={onChange}
      disabled={disabled}
      error={error}
    >
      {traducir('Leí y acepto los')}{' '}
      <a href={TERMS_URL} target="_blank" rel="noopener noreferrer">
        {traducir('Términos y Condiciones')}
      </a>{' '}
      {traducir('y la')}{' '}
      <a href={PRIVACY_URL} target="_blank" rel="noopener noreferrer">
        {traducir('Política de privacidad')}
      </a>
      .
    </Checkbox>
  );
}
