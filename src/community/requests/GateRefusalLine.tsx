import { Text } from 'react-native';

import { useTheme } from '../../design/theme/ThemeProvider';
import { Type } from '../../design/theme/tokens';
import type { CommunityContentGateRefusal } from '../model/rules/contentGate';

/** Below a field: why the backend doesn't take its text. Only what the author can mend is an error of theirs. */
export function CommunityGateRefusalLine({
  refusal,
}: {
  refusal: Pick<CommunityContentGateRefusal, 'fix' | 'message'>;
}) {
  const { colors } = useTheme();
  const { fix, message } = refusal;
  return (
    <Text
      accessibilityRole={fix ? 'alert' : undefined}
      accessibilityLiveRegion="polite"
      style={[Type.caption, { color: fix ? colors.danger : colors.textSecondary }]}
    >
      {message}
    </Text>
  );
}
