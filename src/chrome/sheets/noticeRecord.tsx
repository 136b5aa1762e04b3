import type { NamedIcon } from '../../design/icons';
import type { Notice, NoticeAction } from '../../design/noticeContext';
import { useTheme } from '../../design/theme/ThemeProvider';

/** A press that only closes the notice, which every press does. */
const justClose = () => undefined;

export function notice(
  priority: Notice['priority'],
  Icon: NamedIcon,
  rest: Omit<Notice, 'kind' | 'priority' | 'icon' | 'actions'> & Partial<Pick<Notice, 'actions'>>,
): Notice {
  return { kind: 'dismissable', priority, icon: <NoticeGlyph Icon={Icon} />, actions: {}, ...rest };
}

export function noticeButton(label: string, testID: string, onPress: () => void = justClose): NoticeAction {
  return { label, onPress, testID };
}

export function NoticeGlyph({ Icon }: { Icon: NamedIcon }) {
  return <Icon size={28} color={useTheme().colors.accentText} />;
}
