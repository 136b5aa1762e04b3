import { GhostRegion, ListGhost } from '../../../design/ghosts';
import { ConsentStep } from '../../consent/ConsentStep';
import { CodeStep } from './CodeStep';
import { DoneStep } from './DoneStep';
import { EntryStep } from './EntryStep';
import { LinkStep } from './LinkStep';
import { NewDeviceStep } from './NewDeviceStep';
import { PhoneEntryStep } from './PhoneEntryStep';
import type { StepProps } from './stepParts';
import { TwoFactorStep } from './TwoFactorStep';
import { UsernameStep } from './UsernameStep';

export function Step(props: StepProps) {
  const { flow, state, host } = props;
  switch (state.isLeaving ? 'resuming' : state.step) {
    case 'entry':
      return <EntryStep {...props} />;
    case 'phone_entry':
      return <PhoneEntryStep {...props} />;
    case 'resuming':
      return (
        <GhostRegion locale={host.locale} testID="auth-resuming">
          <ListGhost rows={2} leading="none" lines={1} />
        </GhostRegion>
      );
    case 'magic_link_sent':
    case 'phone_otp':
      return <CodeStep {...props} />;
    case 'two_factor':
      return <TwoFactorStep key={state.challenge?.challengeToken} {...props} />;
    case 'oauth_link':
      return <LinkStep {...props} />;
    case 'consent':
      return (
        <ConsentStep
          locale={host.locale}
          onAccepted={flow.consented}
          onBeforeRouteDoor={host.beforeLeaving}
        />
      );
    case 'new_device':
      return <NewDeviceStep {...props} />;
    case 'username':
      return <UsernameStep {...props} />;
    case 'done':
      return <DoneStep {...props} />;
  }
}
