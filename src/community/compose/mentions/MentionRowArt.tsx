import { StyleSheet } from 'react-native';

import { AppImage } from '../../../design/images/AppImage';
import { ArtPlaceholder } from '../../../design/images/ArtPlaceholder';
import { useArtRetry } from '../../../design/images/artRetry';
import { UserAvatar } from '../../../design/images/Avatar';
import { MENTION_PICKER } from '../../../design/tables/surfaces';
import type { MentionArt } from './pickerRows';

export function MentionRowArt({ art }: { art: MentionArt }) {
  if (art.kind !== 'avatar') return <Picture art={art} />;
  const { url, displayName, handle } = art;
  return <UserAvatar src={url} identity={{ displayName, username: handle }} size={rowArt.squarePx} />;
}

function Picture({ art }: { art: Exclude<MentionArt, { kind: 'avatar' }> }) {
  const image = 'image' in art ? art.image : null;
  const url = image?.url ?? art.url;
  const { failed, retryKey, onError, onLoad } = useArtRetry(url);
  const frame = styles[art.kind];
  if (!url || failed) return <ArtPlaceholder kind={art.kind === 'still' ? 'still' : 'title'} style={frame} />;
  return (
    <AppImage
      key={retryKey}
      {...(image ? { image } : { source: url })}
      accessible={false}
      contentFit="cover"
      onError={onError}
      onLoad={onLoad}
      style={frame}
    />
  );
}

const { rowArt } = MENTION_PICKER;
const square = { width: rowArt.squarePx, height: rowArt.squarePx };

const styles = StyleSheet.create({
  poster: {
    width: rowArt.posterWidthPx,
    aspectRatio: rowArt.posterAspect,
    borderRadius: rowArt.radiusPx,
  },
  still: { width: rowArt.stillWidthPx, aspectRatio: rowArt.stillAspect, borderRadius: rowArt.radiusPx },
  cover: { ...square, borderRadius: rowArt.coverRadiusPx },
});
