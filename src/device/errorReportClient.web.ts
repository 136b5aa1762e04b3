import type { ErrorReportClient } from './sentryClient';

let loading: Promise<ErrorReportClient | null> | undefined;

function later(act: (client: ErrorReportClient) => void): void {
  void loading?.then((client) => client && act(client));
}

/** The client is larger than the rest of the first page: it is loaded behind it, and only where reports can go. */
export const errorReportClient: ErrorReportClient = {
  start(settings) {
    if (!settings.dsn) return;
    // What loads scripts is itself set up later in the start.
    loading = Promise.resolve()
      .then(() => import('./sentryClient'))
      .then(
        ({ sentryClient }) => sentryClient,
        () => null,
      );
    later((client) => client.start(settings));
  },
  isActive: () => loading !== undefined,
  addBreadcrumb: (breadcrumb) => later((client) => client.addBreadcrumb(breadcrumb)),
  setTag: (name, value) => later((client) => client.setTag(name, value)),
  capture: (report) => later((client) => client.capture(report)),
};
