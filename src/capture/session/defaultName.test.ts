// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { cambiarIdioma } from '../../i18n';
import { automaticName } from '../../records/recapName';
import { nombreDeReunionPorDefecto } from './defaultName';

test.each(['es', 'en'] as const)(
  'a recording that nobody named is named after its summary: %s',
  (language) => {
    cambiarIdioma(language, { reload: false });
    const recap = { name: nombreDeReunionPorDefecto(), date: '2027-01-02T03:17:00Z' };
    expect(automaticName(recap, '# Contrato con Acme', 'UTC')).toMatch(/^Contrato con Acme @/);
  },
);
