/*
 * Serves one support ticket, named by the ticketId in the address.
 */
import { laterScreen } from '../../../../../../shell/laterScreen';

export default laterScreen('help', ({ SupportTicketsTicketIdRoute }) => SupportTicketsTicketIdRoute);
