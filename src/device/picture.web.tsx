import type { ImageProps, ImageSource } from 'expo-image';
import { useLayoutEffect, useRef, type SyntheticEvent } from 'react';
import { StyleSheet, View } from 'react-native';

const {
  thumbHashStringToDataURL: drawHash,
}: {
  thumbHashStringToDataURL: (hash: string) => string;
} = require('expo-image/src/utils/thumbhash/thumbhash');

const LATE_MS = 100;

/**
 * What the app uses of expo-image. In a browser that draws itself anew for each step of a picture's arrival, which no
 * list that scrolls can afford: here the page does it alone.
 */
export function Picture({ source, style, testID, onLayout, ...look }: ImageProps) {
  const url = sourceOf(source)?.uri;
  return (
    <View testID={testID} onLayout={onLayout} style={[styles.frame, style]}>
      {url && <Arrival key={url} url={url} {...look} />}
    </View>
  );
}

function Arrival({
  url,
  contentFit = 'cover',
  contentPosition = 'center',
  placeholder,
  transition,
  priority,
  accessibilityLabel,
  onLoad,
  onDisplay,
  onError,
}: Omit<ImageProps, 'source'> & { url: string }) {
  const element = useRef<HTMLImageElement>(null);
  const hash = sourceOf(placeholder)?.thumbhash;
  const fadeMs = (typeof transition === 'number' ? transition : transition?.duration) ?? 0;

  useLayoutEffect(() => {
    const picture = element.current;
    const frame = picture?.parentElement;
    if (!picture || !frame || picture.complete) return;
    // Most pictures are there in a moment: a blurred one before it, and a change from one to the other, would only cost.
    const late = setTimeout(() => {
      if (picture.complete) return;
      picture.style.opacity = '0';
      if (!hash) return;
      Object.assign(frame.style, {
        backgroundImage: `url(${drawHash(hash)})`,
        backgroundSize: contentFit,
        backgroundPosition: 'center',
      });
    }, LATE_MS);
    return () => {
      clearTimeout(late);
      frame.style.backgroundImage = '';
    };
  }, [hash, contentFit]);

  const arrive = ({ currentTarget: picture }: SyntheticEvent<HTMLImageElement>) => {
    if (picture.style.opacity === '0') {
      picture.style.opacity = '';
      picture.animate({ opacity: [0, 1] }, fadeMs).onfinish = () => {
        if (picture.parentElement) picture.parentElement.style.backgroundImage = '';
      };
    }
    const { currentSrc, naturalWidth: width, naturalHeight: height } = picture;
    onLoad?.({ source: { url: currentSrc, width, height, mediaType: null }, cacheType: 'none' });
    onDisplay?.();
  };

  return (
    <img
      ref={element}
      src={url}
      alt={accessibilityLabel ?? ''}
      draggable={false}
      fetchPriority={priority === 'normal' ? 'auto' : (priority ?? 'auto')}
      style={{ ...FILL, objectFit: contentFit, objectPosition: positionOf(contentPosition) }}
      onLoad={arrive}
      onError={() => onError?.({ error: `No picture at ${url}` })}
    />
  );
}

function sourceOf(source: ImageProps['source'] | ImageProps['placeholder']): ImageSource | null {
  const [first] = Array.isArray(source) ? source : [source];
  if (typeof first === 'string') return { uri: first };
  return typeof first === 'object' ? (first as ImageSource) : null;
}

function positionOf(position: ImageProps['contentPosition']): string {
  if (typeof position !== 'object') return position ?? 'center';
  const { left = '50%', top = '50%' } = position as { left?: string | number; top?: string | number };
  return `${left} ${top}`;
}

export function fetchPicture(url: string): Promise<boolean> {
  return new Promise((resolve) => {
    const picture = new Image();
    picture.onload = () => resolve(true);
    picture.onerror = () => resolve(false);
    picture.src = url;
  });
}

const FILL = { position: 'absolute', inset: 0, width: '100%', height: '100%' } as const;

const styles = StyleSheet.create({ frame: { overflow: 'hidden' } });
