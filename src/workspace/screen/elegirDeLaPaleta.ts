import { sendWindowEvent } from '../../backend/windowEvents';
import { buscarEnSeccion } from '../../ui/kit';
import type { FilaDePaleta } from '../palette';
import type { Pantalla } from './usePantalla';

/** Opens or creates what was chosen in the palette. */
export function elegirDeLaPaleta(fila: FilaDePaleta, { abrir, creacion, dialogos }: Pantalla) {
  switch (fila.kind) {
    case 'doc':
      return abrir.documento(fila.id);
    case 'recap':
      return abrir.recap(fila.id);
    case 'canvas':
      return abrir.canvas(fila.id);
    case 'clip':
      return abrir.clip(fila.id);
    case 'file':
      return abrir.archivo(fila.archivo);
    case 'task':
      return abrir.tarea(fila.id);
    case 'person':
      return abrir.entidad(fila.name);
    case 'note':
      return abrir.dia(fila.id);
    case 'nav':
      if (fila.target === 'cuenta') return dialogos.abrirCuenta(fila.tab);
      if (fila.target === 'ajustes') {
        return dialogos.mostrar('ajustes', { tab: fila.tab, view: null });
      }
      if (fila.target === 'atlas') return abrir.atlas();
      if (fila.target === 'vos') return abrir.vos();
      if (fila.target === 'digest') return abrir.digests();
      return abrir.seccion(fila.target === 'recaps' ? 'transcriber' : fila.target);
    case 'create':
      return void creacion.crear(fila);
    case 'vertodas': {
      const { destinoPantalla, texto } = fila;
      abrir.seccion(destinoPantalla === 'recaps' ? 'transcriber' : destinoPantalla);
      // An open recap has the place of the list.
      if (destinoPantalla === 'recaps') sendWindowEvent('qv:nav-cerrar-item', { tipo: 'recap' });
      return buscarEnSeccion(destinoPantalla, texto);
    }
  }
}
