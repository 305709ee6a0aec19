import { expect } from 'vitest';
import type { CuentaExterna, LugarExterno } from '../../src/records/outsideTools';
import type { Herramienta, Task } from '../../src/records/task';
import type { TestPerson, TestServer } from './server';
import type { Team } from './team';

/** It creates what it is asked for, but its answers get lost. */
export const lostCreations = (line: string) =>
  /^POST .*\/(task|issue)$/.test(line) ? { status: 504, after: true } : undefined;

/** What people do in a workspace that works with ClickUp or Jira. */
export function peopleWithTools(now: () => { server: TestServer; team: Team }) {
  const manage = async (action: string, fields: object = {}, person = now().team.ana) => {
    const reply = await person.call('manage-tools', { action, ...fields });
    expect(reply.body).toMatchObject({ success: true });
    return reply.body.data;
  };

  /** Goes to the tool and comes back as `who` there, in the browser that began it. */
  async function connect(
    tool: Herramienta,
    who: string,
    person: TestPerson = now().team.ana,
    own = false,
  ) {
    const { token } = person;
    const fields = own ? {} : { workspace_id: now().team.workspaceId };
    const action = own ? 'connect_self' : 'connect';
    const asked = await fetch(`${now().server.url}/functions/v1/manage-tools`, {
      method: 'POST',
      headers: { authorization: `Bearer ${token}`, 'content-type': 'application/json' },
      body: JSON.stringify({ action, herramienta: tool, ...fields }),
    });
    const { data } = await asked.json();
    const state = new URL(data.url).searchParams.get('state') ?? '';
    const cookie = asked.headers.get('set-cookie')?.split(';')[0] ?? '';
    return comeBack(tool, new URLSearchParams({ state, code: who }), cookie);
  }
  const comeBack = (tool: Herramienta, query: URLSearchParams, cookie = '') =>
    fetch(`${now().server.url}/auth/v1/tools/${tool}?${query}`, {
      redirect: 'manual',
      headers: { cookie },
    });

  async function accounts(tool: Herramienta): Promise<CuentaExterna[]> {
    const fields = { action: 'accounts', herramienta: tool, workspace_id: now().team.workspaceId };
    return (await now().team.vera.call('get-tools', fields, 'GET')).body.data.accounts;
  }
  async function places(tool: Herramienta): Promise<LugarExterno[]> {
    const [account] = await accounts(tool);
    return account?.lists ?? account?.projects ?? [];
  }
  const sync = async (tool: Herramienta) =>
    (await now().team.ana.call(`${tool}-sync`, { workspace_id: now().team.workspaceId })).body.data
      .stats;

  async function tasks(): Promise<Task[]> {
    const asked = { workspace_id: now().team.workspaceId, mode: 'PULL' };
    return (await now().team.ana.call('process-tasks', asked)).body.data.tasks.flat;
  }
  const change = (id: number, fields: object) =>
    now().team.ana.call('update-task', { task_id: id, ...fields });

  /** Connected, with the list or project "Web" in use. */
  async function connected(tool: Herramienta, fields: object = {}): Promise<LugarExterno> {
    expect((await connect(tool, 'ana')).headers.get('location')).toContain(`${tool}_oauth=ok`);
    const web = (await places(tool)).find(({ name }) => name === 'Web');
    if (!web) throw new Error('No list');
    await manage('change_place', { place_id: web.id, sync_enabled: true, ...fields });
    return web;
  }

  return { manage, connect, comeBack, accounts, places, sync, tasks, change, connected };
}
