import { ListRow } from '../../design/rows';
import { AppSwitch } from '../controls/tabsAndSwitch';

/** A setting that is saved as soon as its switch is turned. */
export function SwitchRow({
  title,
  about,
  on,
  onTurn,
  disabled,
  label = title,
  rowID,
  testID,
}: {
  title: string;
  about?: string;
  on: boolean;
  onTurn: (on: boolean) => void;
  disabled: boolean;
  /** For the screen reader, where the title alone doesn't say enough. */
  label?: string;
  rowID?: string;
  testID?: string;
}) {
  return (
    <ListRow
      title={title}
      supporting={about}
      supportingLines={3}
      divider={false}
      testID={rowID}
      trailing={
        <AppSwitch
          value={on}
          onValueChange={onTurn}
          disabled={disabled}
          accessibilityLabel={label}
          testID={testID}
        />
      }
    />
  );
}
