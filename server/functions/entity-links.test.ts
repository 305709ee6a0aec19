/*
 * Follows the link between a person of the atlas and a user account: invited, pending, accepted,
 * then unlinked or declined. The checks look at the effect from the other side, by asking as the
 * invited user which documents, versions, tasks and comments open while the link stands. Merging,
 * renaming and restoring entities are tested for not passing that access on without consent. All
 * tests share one server and one team, so workspaces and links of earlier tests are still there
 * and each test makes entities of its own.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { entity } from '../testing/atlas';
import { newsOf } from '../testing/news';
import { startTestServer, type TestPerson, type TestServer } from '../testing/server';
import { makeTeam, type Team } from '../testing/team';

let server: TestServer;
let team: Team;
beforeAll(async () => {
  server = await startTestServer();
  team = await makeTeam(server);
});
afterAll(() => server.stop());

/**
 * The endpoint answers beside its success flag and not under data, so the body is laid next to the
 * status and tests read found, items or linked_email directly.
 */
const link = async (person: TestPerson, action: string, fields: object = {}) => {
  const { status, body } = await person.call('link-entity-user', { action, ...fields });
  return { status, ...body };
};

test('who accepts being a person of the atlas gets what is that person’s, until unlinked', async () => {
  const { workspaceId: workspace_id, ana, vera, zoe } = team;
  const own = (await zoe.call('create-workspace', { name: 'De Zoe' })).body.data.id;
  const entity_id = await entity(server, workspace_id, 'Zoe');
  const create = async (name: string, person = ana, ws = workspace_id) =>
    (await person.call('create-document', { workspace_id: ws, name })).body.data.id;
  const [shared, other] = [await create('Contrato'), await create('Secreto')];
  // Of the two documents just one is filed under the person; the other shows that a link opens
  // nothing else in the workspace.
  const filed = { workspace_id, document_id: shared, knowledge_entity_id: entity_id };
  await ana.call('associate-document-entity', filed);
  for (const [title, people] of [
    ['Firmar', [{ id: entity_id }]],
    ['Otra', []],
  ]) {
    await ana.call('create-task', { workspace_id, title, related_entities: { people } });
  }
  // Asked for zoe's own workspace: tasks that reach her through the link appear among hers.
  const tasks = async () =>
    (await zoe.call('get-tasks', { workspace_id: own }, 'GET')).body.data.tasks.flat;
  const read = async (id: number) => (await zoe.call('get-document', { id }, 'GET')).status;

  // A leading blank and capitals do not matter when an account is looked up by its address.
  expect(await link(ana, 'resolve', { email: ` ${zoe.email.toUpperCase()}` })).toMatchObject({
    found: true,
    name: 'zoe',
  });
  expect((await link(ana, 'resolve', { email: 'nadie@example.com' })).found).toBe(false);

  const person = { workspace_id, entity_id };
  const invitation = { ...person, email: zoe.email, permission: 'view' };
  // Vera can read in the workspace, which is not enough to invite.
  expect((await link(vera, 'invite', invitation)).status).toBe(403);
  // Listening starts before the invitation, or its event could pass unheard.
  const news = newsOf(server, zoe);
  expect(await link(ana, 'invite', invitation)).toMatchObject({
    linked_email: zoe.email,
    link_status: 'pending',
    linked_user_id: zoe.id,
  });
  await expect.poll(() => news).toMatchObject([{ event: 'link-invite', payload: { name: 'Zoe' } }]);
  expect((await link(zoe, 'pending_for_me')).items).toMatchObject([
    { id: entity_id, canonical_name: 'Zoe', de: 'ana' },
  ]);
  expect((await link(vera, 'pending_for_me')).items).toEqual([]);
  // Pending opens nothing: until zoe accepts, the document stays closed to her.
  expect(await read(shared)).toBe(403);

  // Neither somebody else's invitation nor somebody else's workspace.
  expect((await link(vera, 'accept', { entity_id, workspace_id })).status).toBe(404);
  // The workspace named on accepting is where zoe wants to receive things, so it has to be one of
  // hers. The team's is refused, her own goes through in the next line.
  expect((await link(zoe, 'accept', { entity_id, workspace_id })).status).toBe(403);
  expect((await link(zoe, 'accept', { entity_id, workspace_id: own })).status).toBe(200);
  expect([await read(shared), await read(other)]).toEqual([200, 403]);
  // Whoever files something there is told who sees it.
  const item = { workspace_id, tipo: 'documento', id: other, entity_id };
  expect((await ana.call('associate-item-entity', item)).body.data.la_ve).toBe(zoe.email);
  // Filing opens the document at once, and taking it out closes it again, with no new invitation
  // in between.
  expect(await read(other)).toBe(200);
  await ana.call('dissociate-item-entity', item, 'DELETE');
  expect(await read(other)).toBe(403);
  const change = { id: shared, name: 'Otro' };
  // The link was given with 'view', so reading works and writing does not.
  expect((await zoe.call('update-document', change, 'PUT')).status).toBe(403);
  expect((await link(ana, 'list_workspace_links', { workspace_id })).items).toMatchObject([
    { id: entity_id, linked_email: zoe.email, link_status: 'accepted', link_permission: 'view' },
  ]);

  // 'Otra' names nobody, so 'Firmar' must be the sole task that arrives.
  const [task, ...others] = await tasks();
  expect(task).toMatchObject({ title: 'Firmar', sharedViaPerson: true, read_only: true });
  expect(others).toEqual([]);
  const commentsOf = (id: number) =>
    zoe.call('manage-task-comments', { action: 'listar', task_id: id });
  expect((await commentsOf(task.id)).body.data).toEqual({ items: [], puedeEscribir: false });
  const toldOfTasks = () => news.filter(({ event }) => event === 'task-created');
  const relatedEntities = { people: [{ id: entity_id }] };
  const another = await ana.call('create-task', {
    workspace_id,
    title: 'Cobrar',
    related_entities: relatedEntities,
  });
  const taskId = another.body.data.id;
  // Sends the same people that the task already has. That is no second piece of news: the list
  // below holds exactly one entry, whose workspace is zoe's, where the task appears for her.
  await ana.call('update-task-relations', { task_id: taskId, relatedEntities });
  await vi.waitFor(() =>
    expect(toldOfTasks()).toMatchObject([
      { payload: { taskId, title: 'Cobrar', person: 'Zoe', workspaceId: own } },
    ]),
  );
  // Without people the task is no longer hers to open, so even its comments are refused.
  await ana.call('update-task-relations', { task_id: taskId, relatedEntities: { people: [] } });
  expect((await commentsOf(taskId)).status).toBe(403);
  await ana.call('delete-completed-task', { task_id: taskId }, 'DELETE');
  const done = { task_id: task.id, status: 'completed' };
  expect((await zoe.call('update-task', done)).status).toBe(403);

  // Placing changes nothing for the owner, so zoe may put a document that she can only read into a
  // folder of her own workspace.
  const folder = await create('Carpeta', zoe, own);
  const place = { document_id: shared, parent_document_id: folder, workspace_id: own };
  const placing = { action: 'set_placement', ...place };
  expect((await zoe.call('manage-document-collaborators', placing)).status).toBe(200);
  const tree = await zoe.call('get-documents-with-associations', { workspace_id: own }, 'GET');
  expect(tree.body.data).toContainEqual(
    expect.objectContaining({ id: shared, parent_document_id: folder, shared_permission: 'view' }),
  );

  await link(ana, 'unlink', person);
  expect(await read(shared)).toBe(403);
  expect(await tasks()).toEqual([]);
  // Neither a permission nor a workspace has to be named for the link to work again.
  await link(ana, 'invite', { ...person, email: zoe.email });
  await link(zoe, 'accept', { entity_id });
  expect(await read(shared)).toBe(200);
  // Declining also ends a link that was accepted before, and it leaves no entry in the list of the
  // workspace.
  await link(zoe, 'decline', { entity_id });
  expect(await read(shared)).toBe(403);
  expect((await link(ana, 'list_workspace_links', { workspace_id })).items).toEqual([]);
});

test('an invitation that goes to somebody else is theirs, whoever answers it at the same moment', async () => {
  const { workspaceId: workspace_id, ana, bruno, zoe } = team;
  await zoe.call('create-workspace', { name: 'De Zoe' });
  const entity_id = await entity(server, workspace_id, 'Directora');
  const invite = ({ email }: TestPerson) =>
    link(ana, 'invite', { workspace_id, entity_id, email, permission: 'edit' });
  // Which of two simultaneous requests comes first is left to chance, so both answers are tried
  // several times. Each round starts by giving the invitation back to zoe.
  for (const action of ['accept', 'decline', 'accept', 'decline', 'accept', 'accept']) {
    await invite(zoe);
    // Sent together without waiting. If zoe is first, bruno's invitation replaces her answer; if
    // bruno is first, her answer finds nothing of hers. Either way it must end as his, pending.
    await Promise.all([invite(bruno), link(zoe, action, { entity_id })]);
    const { items } = await link(ana, 'list_workspace_links', { workspace_id });
    // The workspace still holds links from other tests, so the entry is picked by entity.
    const [now] = items.filter(({ id }: { id: number }) => id === entity_id);
    // Whoever declined just before bruno was invited has taken nothing from him.
    expect(now).toMatchObject({ linked_email: bruno.email, link_status: 'pending' });
  }
});

test('whoever gets a document as a person of the atlas reads nothing that it lost before', async () => {
  const { workspaceId: workspace_id, ana, bruno, zoe } = team;
  await zoe.call('create-workspace', { name: 'De Zoe' });
  const first = { workspace_id, content: '<p>Lo que vamos a ofrecerle a Zoe</p>' };
  const { id } = (await ana.call('create-document', first)).body.data;
  // Makes ana's text an earlier version before zoe has any way to the document.
  await bruno.call('update-document', { id, content: '<p>Oferta</p>' }, 'PUT');
  const entity_id = await entity(server, workspace_id, 'Compradora');
  // Permission to edit matters here: with 'view' she would get no versions whatever their age, and
  // the empty list below would prove nothing.
  await link(ana, 'invite', { workspace_id, entity_id, email: zoe.email, permission: 'edit' });
  await link(zoe, 'accept', { entity_id });
  const filed = { workspace_id, document_id: id, knowledge_entity_id: entity_id };
  // Zoe has already accepted, so this filing is the moment at which the document opens for her.
  await ana.call('associate-document-entity', filed);
  const versions = async (person: TestPerson) => {
    const { body } = await person.call('get-document', { id }, 'GET');
    return Object.values<{ content: string }>(body.data.backups).map(({ content }) => content);
  };
  expect([await versions(zoe), await versions(ana)]).toEqual([[], [first.content]]);
  // The first round keeps 'Oferta' and writes 'Otra', the second keeps 'Otra' and writes 'La
  // última'. Zoe is shown 'Otra' alone: 'Oferta' was put among the versions after she came, but it
  // was written before.
  for (const content of ['<p>Otra</p>', '<p>La última</p>']) {
    await ana.call('update-document', { id, content, keep_version: true }, 'PUT');
  }
  expect(await versions(zoe)).toEqual(['<p>Otra</p>']);
});

test('who is a person of the atlas sees no more where that becomes one with something else, unless somebody agreed', async () => {
  const { workspaceId: workspace_id, ana, zoe } = team;
  await zoe.call('create-workspace', { name: 'De Zoe' });
  // A new person of the atlas whose link zoe has accepted, so whatever is filed under this entity
  // is open to her.
  const guest = async (name: string) => {
    const entity_id = await entity(server, workspace_id, name);
    await link(ana, 'invite', { workspace_id, entity_id, email: zoe.email, permission: 'edit' });
    await link(zoe, 'accept', { entity_id });
    return entity_id;
  };
  // An entity with a document filed under it and no link. Its read tells whether zoe has gained
  // access, which is the question after each merge, rename or restore.
  const withDocument = async (name: string, type: string) => {
    const id = await entity(server, workspace_id, name, type);
    const { body } = await ana.call('create-document', { workspace_id, name });
    const filed = { workspace_id, document_id: body.data.id, knowledge_entity_id: id };
    await ana.call('associate-document-entity', filed);
    return { id, read: async () => (await zoe.call('get-document', body.data, 'GET')).status };
  };
  // The source is absorbed by the target. The optional account states whose access the caller
  // knows will go along, or null for nobody's.
  const merge = async (source_id: number, target_id: number, agreed: object = {}) =>
    (await ana.call('merge-knowledge-entities', { workspace_id, source_id, target_id, ...agreed }))
      .status;
  const rename = async (id: number, canonical_name: string) =>
    ana.call('update-knowledge-entity', { workspace_id, id, canonical_name }, 'PATCH');
  const agreed = { account: zoe.email };

  const project = await withDocument('Obra', 'project');
  // An account cannot pass to a project even if it is named: 409. With null the merge goes through
  // and the link does not come along.
  expect(await merge(await guest('Pedro'), project.id, agreed)).toBe(409);
  expect(await merge(await guest('Pedro'), project.id, { account: null })).toBe(200);
  // Taking the name of an existing entity must not hand over its documents either.
  await rename(await guest('Pedro Álvarez'), 'Obra');
  expect(await project.read()).toBe(403);

  const person = await withDocument('Marta', 'person');
  // No account is named, so zoe gains nothing from it. The same merge with her address, two lines
  // down, opens the document.
  await merge(await guest('Marta Ruiz'), person.id);
  expect(await person.read()).toBe(403);
  expect(await merge(await guest('Marta R.'), person.id, agreed)).toBe(200);
  expect(await person.read()).toBe(200);

  // Whoever brings somebody back from the trash is asked nothing.
  const gone = await guest('Luz');
  // First direction: the linked person is in the trash while another 'Luz' gets a document.
  // Bringing the linked one back must not open that document to zoe.
  await ana.call('delete-knowledge-entity', { workspace_id, id: gone }, 'DELETE');
  const again = await withDocument('Luz', 'person');
  await ana.call('manage-trash', { action: 'restore', type: 'entity', id: gone });
  expect(await again.read()).toBe(403);
  // Now the other way round: the one with the document is in the trash and a linked 'Luz' has
  // taken the name. Restoring it would join the two, so it is refused with 409 and the document
  // stays closed.
  await ana.call('delete-knowledge-entity', { workspace_id, id: again.id }, 'DELETE');
  await guest('Luz');
  const { status } = await ana.call('manage-trash', {
    action: 'restore',
    type: 'entity',
    id: again.id,
  });
  expect([status, await again.read()]).toEqual([409, 403]);
});
