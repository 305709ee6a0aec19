/*
 * Shows the administrator's console: reports and page errors on one path, usage tables on the
 * other. Nothing is asked of the server before the account flags are resolved and say that the
 * visitor is an administrator. Then each section makes its own query through `useAsk`, which calls
 * the one server function 'admin-console' and lets the `seccion` field choose what comes back. The
 * query's result is spread into `Read`, which shows a spinner, an error notice with a retry, or
 * the section's own rendering of the data. Answers are kept under query keys that begin with
 * 'console'.
 */
import { useInfiniteQuery, useQuery } from '@tanstack/react-query';
import { type ReactNode, useState } from 'react';
import { Link, useLocation, useNavigate } from 'react-router';
import { callServerFunction } from '../../backend/caller';
import type { Fields } from '../../backend/contract';
import { useAccountFlags, useAuth } from '../../backend/session';
import { escribirFecha, traducir } from '../../i18n';
import type { ErrorDePagina, ReporteBreve, ReporteEntero, Uso } from '../../records/console';
import { Button } from '../../ui/Button';
import { NoSePudoLeer } from '../../ui/kit';
import { LoadingScreen } from '../../ui/LoadingScreens';
import { Logo } from '../../ui/Logo';
import { MessagePage } from '../../ui/MessagePage';
import { Spinner } from '../../ui/Spinner';
import { useTheme } from '../../ui/theme';
import styles from './ConsolePage.module.css';

/** For whoever runs the server: what people report, what fails in their pages, and how much is used. */
export function ConsolePage() {
  // Every hook runs before the early returns below, because React needs the same hooks in the same
  // order at each rendering.
  const { isAdmin, resolved } = useAccountFlags();
  const { isDark } = useTheme();
  const navigate = useNavigate();
  const { pathname } = useLocation();
  // The refusal below may rest only on a resolved answer, so until then there is just the loading
  // screen.
  if (!resolved) return <LoadingScreen />;
  // The sections aren't mounted for anybody else, so none of their queries starts. The button
  // replaces the history entry, and going back doesn't lead here again.
  if (!isAdmin) {
    return (
      <MessagePage
        title={traducir('Consola de administrador')}
        text={traducir('Esta página es para quien administra el servidor.')}
      >
        <Button variant="primary" onClick={() => navigate('/', { replace: true })}>
          {traducir('Ir al inicio')}
        </Button>
      </MessagePage>
    );
  }
  // Only this exact path shows the usage. Whatever other path leads to this component shows
  // reports and failures, with Monitor marked as the current page.
  const isUse = pathname === '/analytics';
  return (
    <main className={styles.page}>
      <header>
        <Logo dark={isDark} />
        <nav>
          <Link to="/monitor" aria-current={isUse ? undefined : 'page'}>
            Monitor
          </Link>
          <Link to="/analytics" aria-current={isUse ? 'page' : undefined}>
            Analytics
          </Link>
        </nav>
      </header>
      {isUse ? (
        <Use />
      ) : (
        <>
          <Reports />
          <Failures />
        </>
      )}
    </main>
  );
}

/**
 * The token is fetched when a query runs, not when the component renders, so a later retry takes
 * the token of that moment. `Data` is only asserted: whoever calls must name the type that belongs
 * to the `seccion` asked for, as nothing here checks the reply. The comma in `<Data,>` keeps TSX
 * from reading it as a tag.
 */
function useAsk() {
  const { getToken } = useAuth();
  return async <Data,>(fields: Fields<'admin-console'>): Promise<Data> => {
    const reply = await callServerFunction('admin-console', fields, getToken());
    return reply.data as Data;
  };
}

/**
 * The few fields that `Read` needs from a query. Results of `useQuery` and `useInfiniteQuery` both
 * have them, so either can be spread into it.
 */
interface Reading<Data> {
  data: Data | undefined;
  isError: boolean;
  error: unknown;
  refetch: () => unknown;
}

/** A part of the page, or that it couldn't be read. */
function Read<Data>({
  data,
  isError,
  error,
  refetch,
  children,
}: Reading<Data> & { children: (data: Data) => ReactNode }) {
  // Data goes before the error: a list that is already there stays when a later request fails. An
  // empty list is data too, so each section words its own empty state.
  if (data !== undefined) return children(data);
  if (!isError) return <Spinner />;
  const texto = traducir('No se pudo leer esta lista.');
  return <NoSePudoLeer texto={texto} error={error} onReintentar={refetch} />;
}

const when = (date: string) =>
  escribirFecha(date, { dateStyle: 'medium', timeStyle: 'short' } as Intl.DateTimeFormatOptions);

/**
 * Reports come in pages, each asked for by the id of the last report before it. A cursor of this
 * kind doesn't shift when new reports arrive at the top meanwhile, as a page number would.
 */
function Reports() {
  const ask = useAsk();
  const query = useInfiniteQuery({
    queryKey: ['console', 'reportes'],
    // The first page has the parameter 0, which is falsy and spreads to nothing, so `antes_de` is
    // left out. Later pages carry an id there.
    queryFn: ({ pageParam }) =>
      ask<ReporteBreve[]>({ seccion: 'reportes', ...(pageParam && { antes_de: pageParam }) }),
    initialPageParam: 0,
    // Fewer than 50 reports mean the last page: 120 would come as 50, 50 and 20, and the button
    // goes away. With exactly 100, a third request brings an empty page, which ends it as well.
    // The number has to agree with how many the server sends at once.
    getNextPageParam: (page) => (page.length < 50 ? undefined : page.at(-1)?.id),
  });
  // `data` stands after the spread so that the flat list replaces the query's pages. It stays
  // undefined until the first page is there, which `Read` takes as still loading.
  return (
    <section>
      <h2>{traducir('Reportes')}</h2>
      <Read {...query} data={query.data?.pages.flat()}>
        {(reports) => (
          <>
            {reports.length === 0 && <p>{traducir('Nadie reportó nada todavía.')}</p>}
            {reports.map((report) => (
              <Report key={report.id} report={report} />
            ))}
          </>
        )}
      </Read>
      {query.hasNextPage && (
        <Button busy={query.isFetchingNextPage} onClick={() => void query.fetchNextPage()}>
          {traducir('Ver más')}
        </Button>
      )}
    </section>
  );
}

/**
 * The list holds brief records only. The whole report is mounted, and so asked for, once its entry
 * is open; `isOpen` follows the element's own state. Absent details are filtered out before
 * joining, so no separator stands alone.
 */
function Report({ report }: { report: ReporteBreve }) {
  const [isOpen, setOpen] = useState(false);
  return (
    <details onToggle={({ currentTarget }) => setOpen(currentTarget.open)}>
      <summary>
        <strong>{report.title}</strong>
        <small>
          {[report.kind, report.severity, report.area, report.email, when(report.created_at)]
            .filter(Boolean)
            .join(' · ')}
        </small>
      </summary>
      {isOpen && <WholeReport id={report.id} />}
    </details>
  );
}

/** What browsers show as nothing but a picture. */
const PICTURE = /^data:image\/(png|jpeg|webp);/;

/**
 * The id is part of the query key, so each report has its own cached answer. Questions left
 * without an answer are skipped. An attachment is drawn as an image only if its address matches
 * `PICTURE`; an SVG, for example, doesn't and is offered as a download under its name.
 */
function WholeReport({ id }: { id: number }) {
  const ask = useAsk();
  const query = useQuery({
    queryKey: ['console', 'reporte', id],
    queryFn: () => ask<ReporteEntero>({ seccion: 'reporte', id }),
  });
  return (
    <Read {...query}>
      {({ description, steps, expected, actual, diagnostics, attachments }) => (
        <>
          {[
            [traducir('Contalo con tus palabras'), description],
            [traducir('¿Cómo lo volvemos a ver?'), steps],
            [traducir('Esperabas que…'), expected],
            [traducir('Pero pasó que…'), actual],
          ].map(
            ([question, text]) =>
              text && (
                <p key={question} className={styles.text}>
                  <strong>{question}</strong>
                  <br />
                  {text}
                </p>
              ),
          )}
          {attachments.map(({ name, dataUrl }) =>
            PICTURE.test(dataUrl) ? (
              <img key={dataUrl} src={dataUrl} alt={name} />
            ) : (
              <a key={dataUrl} href={dataUrl} download={name}>
                {name}
              </a>
            ),
          )}
          {diagnostics && (
            <details>
              <summary>{traducir('Diagnóstico')}</summary>
              <pre>{JSON.stringify(diagnostics, null, 2)}</pre>
            </details>
          )}
        </>
      )}
    </Read>
  );
}

/**
 * Each entry stands for one message with the number of times it occurred, and the message is its
 * key, so the answer must not hold the same message twice.
 */
function Failures() {
  const ask = useAsk();
  const query = useQuery({
    queryKey: ['console', 'errores'],
    queryFn: () => ask<ErrorDePagina[]>({ seccion: 'errores' }),
  });
  return (
    <section>
      <h2>{traducir('Errores en las páginas')}</h2>
      <Read {...query}>
        {(failures) =>
          failures.length === 0 ? (
            <p>{traducir('Sin errores en los últimos 30 días.')}</p>
          ) : (
            failures.map(({ message, veces, ultima, app_version, stack }) => (
              <details key={message}>
                <summary>
                  <strong>{message}</strong>
                  <small>
                    {[`${veces} ×`, when(ultima), app_version].filter(Boolean).join(' · ')}
                  </small>
                </summary>
                <pre>{stack || '—'}</pre>
              </details>
            ))
          )
        }
      </Read>
    </section>
  );
}

/**
 * The headings are functions so that they are translated at each rendering and not once when the
 * module loads. The record type demands a heading for every part of `Uso`, and the order here is
 * the order of the tables.
 */
const COUNTS: Record<keyof Uso, () => string> = {
  plataformas: () => traducir('Personas por plataforma'),
  versiones: () => traducir('Personas por versión'),
  aperturas: () => traducir('Instalaciones abiertas'),
  origenes: () => traducir('De dónde vienen las cuentas nuevas'),
  bajas: () => traducir('Por qué se van'),
};

/**
 * The tables follow the keys of `COUNTS`, not those of the answer, so every part must be present
 * as a list, even an empty one: that gets a row saying so. Within a part, `nombre` is the key and
 * has to be unique.
 */
function Use() {
  const ask = useAsk();
  const query = useQuery({
    queryKey: ['console', 'uso'],
    queryFn: () => ask<Uso>({ seccion: 'uso' }),
  });
  return (
    <section>
      <h2>{traducir('Últimos 30 días')}</h2>
      <Read {...query}>
        {(use) => (
          <div className={styles.tables}>
            {(Object.keys(COUNTS) as (keyof Uso)[]).map((part) => (
              <table key={part}>
                <caption>{COUNTS[part]()}</caption>
                <tbody>
                  {use[part].map(({ nombre, cuantos }) => (
                    <tr key={nombre}>
                      <th scope="row">{nombre}</th>
                      <td>{cuantos}</td>
                    </tr>
                  ))}
                  {use[part].length === 0 && (
                    <tr>
                      <td>{traducir('Nada todavía.')}</td>
                    </tr>
                  )}
                </tbody>
              </table>
            ))}
          </div>
        )}
      </Read>
    </section>
  );
}
