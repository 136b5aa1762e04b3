import { errorReportClient } from '../../device/errorReportClient';
import { logger } from '../logger';
import { markErrorTrackingStarted, takeEarlyFatal } from './earlyFatal';
import { initMobileSentry } from './errorReporting';

// Loaded by the process entry. Where reporting can't start, the trap stays armed and its record waits.
initMobileSentry({ nativeInitialised: true });

if (errorReportClient.isActive()) {
  markErrorTrackingStarted();
  const fatal = takeEarlyFatal();
  if (fatal) {
    logger.error('Startup', 'a previous launch died before error tracking started', fatal, {
      userImpact: 'shown',
      fingerprint: ['startup', 'early-fatal'],
    });
  }
}
