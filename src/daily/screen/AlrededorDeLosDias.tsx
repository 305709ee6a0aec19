import type { ReactNode } from 'react';
import { CierreDeDias } from '../closing/CierreDeDias';
import { EntidadesDelDiario } from '../entities/context';
import { TarjetaDeMarca } from '../lines/card/TarjetaDeMarca';
import { LineasDelDiario } from '../lines/context';
import { OrdenDeNotas } from '../order/OrdenDeNotas';

/** What the days share: each part knows those around it. */
export const AlrededorDeLosDias = ({ children }: { children: ReactNode }) => (
  <LineasDelDiario>
    <EntidadesDelDiario>
      <CierreDeDias>
        <OrdenDeNotas>{children}</OrdenDeNotas>
        <TarjetaDeMarca />
      </CierreDeDias>
    </EntidadesDelDiario>
  </LineasDelDiario>
);
