import { laterScreen } from '../../../../shell/laterScreen';

export default laterScreen(({ HandoffAcceptRoute }) => HandoffAcceptRoute);
