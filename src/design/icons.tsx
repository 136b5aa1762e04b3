/*
 * Draws the app's icons as characters of icon fonts. Icon looks a name up in SYMBOLS, turns the
 * number into a character and draws it as text in the symbol face, while FontGlyph draws the
 * filled and mark families. Three factories bind a name to one of these two and return a
 * component; the named icons are made that way once, when the module loads. The fonts in
 * ICON_FONTS have to be loaded under their face names before the glyphs can show.
 */
import type { FontSource } from 'expo-font';
import type { ComponentType } from 'react';
import { Text, type ColorValue, type StyleProp, type TextStyle } from 'react-native';

import { isLayoutRTL } from '../i18n/layoutDirection';
import { FontGlyph, GLYPH_FONTS } from './FontGlyph';
import { MIRRORED_SYMBOLS, SYMBOLS, type SymbolName } from './symbols';

/**
 * ICON_FONTS registers the font under this name and Icon asks for it by the same name; if the two
 * differed, the text would be drawn in some other font.
 */
export const SYMBOL_FACE = 'MaterialSymbols_400Regular';

/** The published font holds thousands of glyphs; this one was cut down to the app's own. */
const SYMBOL_FONT: FontSource = require('../../assets/fonts/MaterialSymbols_400Regular.ttf');

/** Every icon font by its face name, for the load at start-up. */
export const ICON_FONTS = { ...GLYPH_FONTS, [SYMBOL_FACE]: SYMBOL_FONT };

export type IconProps = { size?: number; color?: ColorValue };
export type NamedIcon = ComponentType<IconProps>;

/**
 * aria-hidden keeps the glyph from screen readers, so the control around it has to carry the
 * label. Font scaling is off so that the glyph stays at size whatever text size the system asks
 * for. String.fromCharCode works in 16-bit units, so the numbers in SYMBOLS must not exceed
 * 0xFFFF.
 */
export function Icon({
  name,
  size = 20,
  color,
  style,
  testID,
}: IconProps & { name: SymbolName; style?: StyleProp<TextStyle>; testID?: string }) {
  // A symbol flips only if it is listed and the layout runs right to left. The caller's style
  // comes last, so a transform in it replaces the flip instead of adding to it.
  const mirrored = MIRRORED_SYMBOLS.has(name) && isLayoutRTL();
  return (
    <Text
      aria-hidden
      allowFontScaling={false}
      selectable={false}
      testID={testID}
      style={[
        { fontFamily: SYMBOL_FACE, fontSize: size, lineHeight: size, color },
        mirrored && { transform: [{ scaleX: -1 }] },
        style,
      ]}
    >
      {String.fromCharCode(SYMBOLS[name])}
    </Text>
  );
}

/**
 * Differs from Icon only in its default size, 24 instead of 20.
 */
export function TabGlyph({ name, size = 24, color }: IconProps & { name: SymbolName }) {
  return <Icon name={name} size={size} color={color} />;
}

/**
 * Call this at module level and not while drawing: each call makes a new component type, and React
 * remounts an element whose type has changed. An undefined size is passed on, and Icon's default
 * of 20 then applies.
 */
function symbolIcon(name: SymbolName): NamedIcon {
  const Named = ({ size, color }: IconProps) => <Icon name={name} size={size} color={color} />;
  Named.displayName = `Icon(${name})`;
  return Named;
}

/**
 * The name is a plain string and not a SymbolName, so a misspelt one passes the type check here. A
 * missing size is left to FontGlyph.
 */
function filledIcon(name: string): NamedIcon {
  const Named = ({ size, color }: IconProps) => (
    <FontGlyph family="filled" name={name} size={size} color={color} />
  );
  Named.displayName = `FilledIcon(${name})`;
  return Named;
}

/**
 * Unlike the other two factories, this one sets a default size itself, 18.
 */
function markIcon(name: string): NamedIcon {
  const Named = ({ size = 18, color }: IconProps) => (
    <FontGlyph family="mark" name={name} size={size} color={color} />
  );
  Named.displayName = `Mark(${name})`;
  return Named;
}

export const GoogleMarkIcon = markIcon('logo-google');
export const GitHubMarkIcon = markIcon('logo-github');
export const WhatsAppMarkIcon = markIcon('logo-whatsapp');
export const FacebookMarkIcon = markIcon('logo-facebook');
export const InstagramMarkIcon = markIcon('logo-instagram');
/**
 * Export names and symbol names don't always match: this one draws 'history', and 'schedule'
 * belongs to the next.
 */
export const ClockIcon = symbolIcon('history');
export const ScheduleIcon = symbolIcon('schedule');
export const EyeOffIcon = symbolIcon('visibility_off');
export const LockIcon = symbolIcon('lock');
export const LinkIcon = symbolIcon('link');
export const GlobeIcon = symbolIcon('public');
export const LanguageIcon = symbolIcon('language');
export const BellIcon = symbolIcon('notifications');
export const BellRingingIcon = symbolIcon('notifications_active');
export const ChevronDownIcon = symbolIcon('expand_more');
export const DropdownIcon = symbolIcon('arrow_drop_down');
export const ChevronBackIcon = symbolIcon('chevron_left');
export const ChevronForwardIcon = symbolIcon('chevron_right');
export const ArrowForwardIcon = symbolIcon('arrow_forward');
export const ArrowBackIcon = symbolIcon('arrow_back');
export const ExpandIcon = symbolIcon('fullscreen');
export const CollapseIcon = symbolIcon('fullscreen_exit');
/**
 * Comes from the filled family, while PauseIcon comes from the symbol font, so the pair goes
 * through two different drawing components.
 */
export const PlayIcon = filledIcon('play-arrow');
export const PauseIcon = symbolIcon('pause');
export const VolumeOffIcon = symbolIcon('volume_off');
export const VolumeUpIcon = symbolIcon('volume_up');
export const SparklesIcon = symbolIcon('auto_awesome');
export const LibraryIcon = symbolIcon('video_library');
export const CheckIcon = symbolIcon('check');
export const CheckCircleIcon = symbolIcon('check_circle');
export const PlusIcon = symbolIcon('add');
export const MinusIcon = symbolIcon('remove');
export const CloseIcon = symbolIcon('close');
export const EditIcon = symbolIcon('edit');
export const SearchIcon = symbolIcon('search');
export const TrashIcon = symbolIcon('delete');
export const MoreIcon = symbolIcon('more_horiz');
export const MoreVertIcon = symbolIcon('more_vert');
export const PersonIcon = symbolIcon('person');
export const GroupIcon = symbolIcon('group');
export const ShieldIcon = symbolIcon('shield');
export const ReportIcon = symbolIcon('report');
export const ShareIcon = symbolIcon('share');
/**
 * Draws the same symbol as ClapperIcon; as separate components, either can change alone.
 */
export const FilmIcon = symbolIcon('movie');
export const ClapperIcon = symbolIcon('movie');
export const ArrowUpIcon = symbolIcon('arrow_upward');
export const ArrowDownIcon = symbolIcon('arrow_downward');
export const ChatBubbleIcon = symbolIcon('chat_bubble');
export const AddCircleIcon = symbolIcon('add_circle');
export const ForumIcon = symbolIcon('forum');
export const PinIcon = symbolIcon('keep');
export const RotateCcwIcon = symbolIcon('replay');
export const MailIcon = symbolIcon('mail');
export const PhoneIcon = symbolIcon('smartphone');
export const DownloadIcon = symbolIcon('download');
export const VerifiedUserIcon = symbolIcon('verified_user');
export const KeyIcon = symbolIcon('key');
export const DevicesIcon = symbolIcon('devices');
export const TuneIcon = symbolIcon('tune');
export const SortIcon = symbolIcon('sort');
export const PaletteIcon = symbolIcon('palette');
export const SettingsIcon = symbolIcon('settings');
export const EyeIcon = symbolIcon('visibility');
export const GavelIcon = symbolIcon('gavel');
export const HelpIcon = symbolIcon('help');
export const InfoIcon = symbolIcon('info');
export const DocumentIcon = symbolIcon('description');
export const CookieIcon = symbolIcon('cookie');
export const ChildCareIcon = symbolIcon('child_care');
export const PrivacyTipIcon = symbolIcon('privacy_tip');
export const RuleIcon = symbolIcon('rule');
export const CopyrightIcon = symbolIcon('copyright');
export const SupportAgentIcon = symbolIcon('support_agent');
export const LogoutIcon = symbolIcon('logout');
export const BookmarkIcon = symbolIcon('bookmark');
export const BookmarksIcon = symbolIcon('bookmarks');
/**
 * The filled family writes its names with hyphens, the symbol font with underscores. 'bookmark'
 * exists in both: BookmarkIcon takes the symbol, CollectionMarkSavedIcon the filled glyph.
 */
export const CollectionMarkIcon = filledIcon('bookmark-border');
export const CollectionMarkSavedIcon = filledIcon('bookmark');
export const FavoriteBorderIcon = filledIcon('favorite-border');
export const FavoriteIcon = filledIcon('favorite');
export const StarIcon = filledIcon('star');
export const StarHalfIcon = filledIcon('star-half');
export const StarBorderIcon = filledIcon('star-border');
export const StaffSealIcon = symbolIcon('verified');
export const WifiOffIcon = symbolIcon('wifi_off');
export const CloudOffIcon = symbolIcon('cloud_off');
export const SystemUpdateIcon = symbolIcon('system_update');
export const HourglassIcon = symbolIcon('hourglass_empty');
export const ErrorIcon = symbolIcon('error');
export const WarningIcon = symbolIcon('warning');
export const CheckBoxIcon = symbolIcon('check_box');
export const CheckBoxBlankIcon = symbolIcon('check_box_outline_blank');
export const SelectAllIcon = symbolIcon('select_all');
export const RadioCheckedIcon = symbolIcon('radio_button_checked');
export const RadioUncheckedIcon = symbolIcon('radio_button_unchecked');
