export { LegalDocumentRoute } from '../../support/legal/LegalDocumentRoute';
export {
  HelpIndexRoute,
  HelpCategorySlugIndexRoute,
  HelpCategorySlugArticleSlugRoute,
} from '../../support/help/helpRoutes';
export {
  SupportNewRoute,
  SupportTicketsIndexRoute,
  SupportTicketsTicketIdRoute,
  SupportGuestTokenRoute,
} from '../../support/desk/deskRoutes';
export { ReportRoute } from '../../support/reports/ReportScreen';
export { HandoffReportRoute } from '../../handoff/HandoffReportRoute';
