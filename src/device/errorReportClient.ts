import { sentryClient, type ErrorReportClient } from './sentryClient';

export const errorReportClient: ErrorReportClient = sentryClient;
