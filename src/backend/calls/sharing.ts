import type { Document } from '../../records/document';
import type {
  ArbolVisto,
  ClaseDePublicacion,
  Colaborador,
  CompartidoConmigo,
  ConColaboradores,
  DetalleDeTeam,
  InvitacionPendiente,
  ItemsInTrees,
  ListaDeTeams,
  MiembroDeTeam,
  Permission,
  PersonaConLaQueComparto,
  Publicacion,
  Publicado,
  Recurso,
  RecursoId,
  Team,
  TeamDeRecurso,
  VinculosDelAtlas,
} from '../../records/sharing';
import type { Herramienta } from '../../records/task';
import { callServerFunction, ServerFunctionError } from '../caller';
import type { Fields } from '../contract';
import { callUntilAnswered } from '../untilAnswered';
import { callForData, dataOf, type Token } from './request';

/** Who has a document, recap or board, and what reaches the user. */

/** Readings, and the letter that nobody wants twice. Whatever else is asked for goes on until it is done. */
const ASKED_ONCE = new Set(['people', 'suggest', 'teams', 'list', 'open', 'get', 'resend']);

type Acting = 'manage-shares' | 'manage-teams' | 'manage-publications';

const act = <Name extends Acting>(name: Name, fields: Fields<Name>, token: Token) => {
  const call = ASKED_ONCE.has(fields.action) ? callServerFunction : callUntilAnswered;
  return call(name, fields as never, token);
};

const shares = <Reply = unknown>(fields: Fields<'manage-shares'>, token: Token) =>
  act('manage-shares', fields, token) as Promise<Reply>;

const about = <Kind extends Recurso | 'atlas'>(recurso: Kind, id: RecursoId) => ({
  recurso,
  recurso_id: id,
});

// With a person

/** The people who have it directly. Refused (403) to whoever may not add any. */
export const listarGente = async (recurso: Recurso, id: RecursoId, token?: Token) =>
  (await shares<{ items: Colaborador[] }>({ action: 'people', ...about(recurso, id) }, token))
    .items;

export type OpcionesDeCompartir = {
  permission?: Permission;
  /** Documents: with everything below them. */
  includeTree?: boolean;
} & Aceptado;

/** What the owner of a board agrees to share. Else it is refused, as "sin_alcance" or "con_externas". */
type Aceptado = {
  confirmarTodo?: boolean;
  confirmarExternas?: boolean;
  /** Of which tools, where the owner was shown them; else of all. */
  herramientas?: readonly Herramienta[];
};

const terms = ({ permission, includeTree, ...accepted }: OpcionesDeCompartir) => ({
  permission,
  include_tree: includeTree,
  confirmar_todo: accepted.confirmarTodo,
  confirmar_externas: accepted.confirmarExternas,
  herramientas: accepted.herramientas,
});

/** Who has it already gets what is said here; the rest stays as it was. */
export const compartirConEmail = async (
  recurso: Recurso,
  id: RecursoId,
  email: string,
  options: OpcionesDeCompartir,
  token?: Token,
) => {
  const fields = { ...about(recurso, id), email, ...terms(options) };
  return (await shares<{ collaborator: Colaborador }>({ action: 'share', ...fields }, token))
    .collaborator;
};

export const cambiarPermisoDirecto = (
  recurso: Recurso,
  id: RecursoId,
  userId: string,
  permission: Permission,
  token?: Token,
) => shares({ action: 'share', ...about(recurso, id), user_id: userId, permission }, token);

/** Whether what lies below a document comes along, for everybody who has it directly. */
export const incluirArbol = (documentId: RecursoId, include: boolean, token?: Token) =>
  shares({ action: 'set_tree', ...about('document', documentId), include_tree: include }, token);

/** Also cancels an invitation. Whoever has it through a team too keeps it: `sigue_por_team`. */
export const revocarAcceso = (recurso: Recurso, id: RecursoId, userId: string, token?: Token) =>
  shares<{ sigue_por_team: boolean }>(
    { action: 'unshare', ...about(recurso, id), user_id: userId },
    token,
  );

/** Everything that the user gave somebody directly, and their place in the user's teams. */
export const revocarTodo = (userId: string, token?: Token) =>
  shares({ action: 'revoke_all', user_id: userId }, token);

/** The notice and the mail again, of something that waits to be accepted. */
export const reenviarAviso = (
  recurso: Recurso | 'atlas',
  id: RecursoId,
  userId: string,
  token?: Token,
) => shares({ action: 'resend', ...about(recurso, id), user_id: userId }, token);

/** Addresses that the user has to do with already. */
export const sugerirEmails = async (token?: Token) =>
  (await shares<{ items: string[] }>({ action: 'suggest' }, token)).items;

// With a team

export const listarTeamsDeRecurso = async (recurso: Recurso, id: RecursoId, token?: Token) =>
  (await shares<{ items: TeamDeRecurso[] }>({ action: 'teams', ...about(recurso, id) }, token))
    .items;

export const compartirConTeam = (
  teamId: string,
  recurso: Recurso,
  id: RecursoId,
  { permiso, incluirArbol: tree, ...accepted }: OpcionesDeTeam,
  token?: Token,
) => {
  const options = terms({ permission: permiso, includeTree: tree, ...accepted });
  return shares({ action: 'share', ...about(recurso, id), team_id: teamId, ...options }, token);
};

export type OpcionesDeTeam = { permiso?: Permission; incluirArbol?: boolean } & Aceptado;

export const quitarDeTeam = (teamId: string, recurso: Recurso, id: RecursoId, token?: Token) =>
  shares({ action: 'unshare', ...about(recurso, id), team_id: teamId }, token);

// What reaches the user

const listed = <Data>(fields: Fields<'get-shares'>, token: Token) =>
  callForData('get-shares', fields, token, 'GET') as Promise<Data>;

export const listarCompartidoConmigo = (token?: Token) =>
  listed<CompartidoConmigo[]>({ action: 'with_me' }, token);

/** Puts it in a workspace of the user, at the top. */
export const ubicar = (recurso: Recurso, id: RecursoId, workspaceId: string, token?: Token) =>
  shares({ action: 'place', ...about(recurso, id), workspace_id: workspaceId }, token);

/**
 * Declines it, or gives it back. What comes through a team is refused, as "por_team"; what the user hasn't got any
 * more is done, perhaps by a request whose answer was lost.
 */
export const dejarDeTener = (recurso: Recurso, id: RecursoId, token?: Token) =>
  shares({ action: 'leave', ...about(recurso, id) }, token).catch((error) => {
    if (!(error instanceof ServerFunctionError && error.status === 404)) throw error;
  });

/** What lies in the trees that the user placed in a workspace, besides documents. */
export const getSharedTreeItems = (workspaceId: string, token?: Token) =>
  listed<ItemsInTrees>({ action: 'tree', workspace_id: workspaceId }, token);

/** All that others share with the user in trees, whether it was placed anywhere or not. */
export const getSharedTrees = (token?: Token) =>
  listed<ItemsInTrees & { documents: Document[] }>({ action: 'trees' }, token);

// What the user, or a workspace, lets others have

export const listarPersonasConLasQueComparto = (token?: Token) =>
  listed<PersonaConLaQueComparto[]>({ action: 'people' }, token);

export const listarPendientes = (token?: Token) =>
  listed<InvitacionPendiente>({ action: 'pending' }, token);

export const listarVinculosDelAtlas = (token?: Token) =>
  listed<VinculosDelAtlas>({ action: 'atlas' }, token);

export const listarConColaboradores = (workspaceId: string, token?: Token) =>
  listed<{ documents: ConColaboradores[]; meetings: ConColaboradores[] }>(
    { action: 'workspace', workspace_id: workspaceId },
    token,
  );

/** The documents of a workspace that show others what somebody puts into them. */
export const listarArbolesVistos = (workspaceId: string, token?: Token) =>
  listed<ArbolVisto[]>({ action: 'seen', workspace_id: workspaceId }, token);

// Teams

const teams = async <Data = unknown>(fields: Fields<'manage-teams'>, token: Token) =>
  dataOf<'manage-teams'>(await act('manage-teams', fields, token)) as Data;

export const listarTeams = (token?: Token) => teams<ListaDeTeams>({ action: 'list' }, token);

export const abrirTeam = (id: string, token?: Token) =>
  teams<DetalleDeTeam>({ action: 'open', team_id: id }, token);

export const crearTeam = (nombre: string, descripcion: string, token?: Token) =>
  teams<{ team: Team }>({ action: 'create', nombre, descripcion }, token);

export const actualizarTeam = (
  id: string,
  changes: Partial<Pick<Team, 'nombre' | 'descripcion'>>,
  token?: Token,
) => teams<{ team: DetalleDeTeam['team'] }>({ action: 'update', team_id: id, ...changes }, token);

export const eliminarTeam = (id: string, token?: Token) =>
  teams({ action: 'delete', team_id: id }, token);

export const salirDelTeam = (id: string, token?: Token) =>
  teams({ action: 'leave', team_id: id }, token);

export const sumarAlTeam = (id: string, email: string, permission: Permission, token?: Token) =>
  teams<{ miembro: MiembroDeTeam }>(
    { action: 'set_member', team_id: id, email, permission },
    token,
  );

export const cambiarPermisoEnTeam = (
  id: string,
  userId: string,
  permission: Permission,
  token?: Token,
) => teams({ action: 'set_member', team_id: id, user_id: userId, permission }, token);

export const sacarDelTeam = (id: string, userId: string, token?: Token) =>
  teams({ action: 'remove_member', team_id: id, user_id: userId }, token);

// Pages that anybody with the link may read

const publications = async <Data>(fields: Fields<'manage-publications'>, token: Token) =>
  dataOf<'manage-publications'>(await act('manage-publications', fields, token)) as Data;

export const publicacionDe = (kind: ClaseDePublicacion, id: number, token?: Token) =>
  publications<Publicacion>({ action: 'get', kind, id }, token);

/** Also changes whether what lies below a published document can be read. */
export const publicar = (
  kind: ClaseDePublicacion,
  id: number,
  includeTree?: boolean,
  token?: Token,
) => publications<Publicacion>({ action: 'publish', kind, id, include_tree: includeTree }, token);

export const despublicar = (kind: ClaseDePublicacion, id: number, token?: Token) =>
  publications<Publicacion>({ action: 'unpublish', kind, id }, token);

export const listarPublicados = (workspaceId: string, token?: Token) =>
  publications<Publicado[]>({ action: 'list', workspace_id: workspaceId }, token);
