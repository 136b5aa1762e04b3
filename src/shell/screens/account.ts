export { AuthRoute } from '../AuthRoute';
export {
  AcceptTermsRoute,
  AccountSuspendedRoute,
  ChangePasswordRoute,
  DeletionStatusRoute,
  IpBlockedRoute,
  VerifyEmailRoute,
} from '../gateRoutes';
