export {
  AcceptTermsRoute,
  AccountSuspendedRoute,
  ChangePasswordRoute,
  DeletionStatusRoute,
  IpBlockedRoute,
  VerifyEmailRoute,
} from '../gateRoutes';
