import { ACCESS_TOKEN_KEY } from '../../backend/tokens';
import type { TrashList } from '../../records/trash';

const deleted = (id: number, name: string, contains?: number) => ({
  id,
  name,
  contains,
  deleted_at: new Date(Date.now() - id * 86_400_000).toISOString(),
});
const TRASH: TrashList = {
  documents: [deleted(1, 'Plan del trimestre', 1), deleted(4, 'Ideas para la web', 12)],
  canvases: [deleted(2, 'Mapa de clientes')],
  meetings: [deleted(3, '')],
  clips: [],
  entities: [],
};

/** There is no server behind the gallery: what its pieces ask for is answered here. */
export function answerTheKit(): void {
  const { getItem } = Storage.prototype;
  Storage.prototype.getItem = function (key) {
    return key === ACCESS_TOKEN_KEY ? 'gallery' : getItem.call(this, key);
  };
  const { fetch } = window;
  window.fetch = async (address, init) =>
    String(address).endsWith('/manage-trash')
      ? Response.json({ success: true, data: TRASH })
      : fetch(address, init);
}
