import { getRequestListener } from '@hono/node-server';
import { createServer, type Server } from 'node:http';

import { PHONE_PAGE, phonePage } from '../tools/phone/phonePage';
import { backend } from './app';

export type Answer = (request: Request) => Response | Promise<Response>;
export type Running = { url: string; server: Server; stop: () => void };

type Parts = { port: number; app: Answer; api?: Answer };

/** The stand-in backend, the app and the simulated phone on one origin, on the first free port from `port` on. */
export function startServer({ port, app, api = backend.fetch }: Parts): Promise<Running> {
  return listen(port, async (request) => {
    const { pathname } = new URL(request.url);
    try {
      if (/^\/(api|art|files|__control)(\/|$)/.test(pathname)) return await api(request);
      return await (pathname === PHONE_PAGE ? phonePage() : app(request));
    } catch (error) {
      if (request.signal.aborted) return new Response(null, { status: 499 });
      console.error(`${request.method} ${pathname} failed`, error);
      return new Response('The server failed; its window says why', { status: 500 });
    }
  });
}

function listen(port: number, answer: Answer): Promise<Running> {
  const server = createServer(getRequestListener(answer));
  const stop = () => {
    server.close();
    server.closeAllConnections();
  };
  return new Promise((resolve, reject) => {
    server.once('listening', () => resolve({ url: `http://localhost:${port}`, server, stop }));
    server.once('error', (error: NodeJS.ErrnoException) => {
      if (error.code === 'EADDRINUSE') resolve(listen(port + 1, answer));
      else reject(error);
    });
    server.listen(port);
  });
}
