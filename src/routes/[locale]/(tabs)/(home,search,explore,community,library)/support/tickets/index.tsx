/*
 * Serves the support ticket list, the parent address of each single ticket.
 */
import { laterScreen } from '../../../../../../shell/laterScreen';

export default laterScreen('help', ({ SupportTicketsIndexRoute }) => SupportTicketsIndexRoute);
