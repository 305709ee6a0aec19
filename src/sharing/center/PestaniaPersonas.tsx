import { useState } from 'react';
import { traducir } from '../../i18n';
import { searchBy } from '../../records/search';
import type { PersonaConLaQueComparto } from '../../records/sharing';
import { useListado } from '../listas';
import { espaciosDe, usePaginaDeLista } from '../lists';
import { cosas, cuenta, MostrarMas, Renglon } from '../piezas';
import { EstadoVacioDelCentro } from './EstadoVacioDelCentro';
import { PanelDePersona } from './PanelDePersona';
import { Buscador, Paneles } from './Paneles';
import type { Centro } from './tipos';

/** "Compartido por vos": every person who has something of the user's, and what. */
export function PestaniaPersonas({ centro }: { centro: Centro }) {
  const { data = [], isPending, error } = useListado('personas');
  const [texto, setTexto] = useState('');
  const query = texto.trim();
  const halladas = data.filter(byText(query));
  const pagina = usePaginaDeLista(halladas, query);
  // Whoever was chosen stays so while the search hides them.
  const elegida = data.find(({ user_id }) => user_id === centro.eleccion.persona) ?? halladas[0];

  return (
    <Paneles
      centro={centro}
      cargando={isPending}
      fallo={{ error, texto: traducir('No se pudo cargar a las personas.') }}
      lista={
        <>
          <Buscador
            texto={texto}
            onTexto={setTexto}
            placeholder={traducir('Buscar persona, archivo o team…')}
          />
          {!isPending && halladas.length === 0 && (
            <p>
              {query
                ? traducir('Nadie coincide con la búsqueda.')
                : traducir('Todavía no compartiste nada con nadie.')}
            </p>
          )}
          {pagina.visibles.map((person) => (
            <Renglon
              key={person.user_id}
              titulo={person.email}
              bajada={resumen(person)}
              inicial={person.email}
              elegido={person === elegida}
              onClick={() => centro.elegir({ persona: person.user_id })}
            />
          ))}
          <MostrarMas pagina={pagina} />
        </>
      }
    >
      {elegida ? (
        <PanelDePersona key={elegida.user_id} persona={elegida} centro={centro} />
      ) : (
        <EstadoVacioDelCentro
          titulo={traducir('Acá aparece cada persona con la que compartís')}
          texto={traducir(
            'Todo lo que le compartiste a alguien —directo o por un team—, en todos tus espacios. Desde acá le cambiás el permiso o le sacás el acceso.',
          )}
        />
      )}
    </Paneles>
  );
}

const byText = searchBy<PersonaConLaQueComparto>(({ email, items, teams }) => [
  email,
  ...[...items, ...teams].map(({ nombre }) => nombre),
]);

function resumen(person: PersonaConLaQueComparto): string {
  const { items, teams } = person;
  const espacios = espaciosDe(person);
  const direct = items.filter(({ directo }) => directo).length;
  return [
    espacios.length > 1 ? `${espacios.length} ${traducir('espacios')}` : espacios[0],
    cosas(items.length),
    direct > 0 &&
      direct < items.length &&
      cuenta(direct, traducir('1 directa'), traducir('directas')),
    teams.length > 0 && cuenta(teams.length, traducir('1 team'), traducir('teams')),
  ]
    .filter(Boolean)
    .join(' · ');
}
