import {ActivityIndicator} from 'react-native';
import {useAppSelector} from '#/core/store/hooks';
import {selectEmbed, selectIsInternalEmbed} from '#/embeds/data/selectors';
import {useEmbedRequest} from '#/embeds/data/useEmbedRequest';
import {themeProps} from '#/ui/theme/styled';
import {white} from '#/ui/theme/tokens';
import {CompactEmbed} from './CompactEmbed';
import {ExternalEmbed} from './ExternalEmbed';
import {InternalEmbed} from './InternalEmbed';
import type {TrackEmbedPressed} from './openEmbedLink';
import {MediaFrame} from './parts';

type Props = {
  /** The link as it appears in the text. */
  referenceUrl: string;
  compact?: boolean;
  trackEmbedPressed?: TrackEmbedPressed;
  /** Whether the embed's row is on screen. A video stops when its row is scrolled away. */
  viewable?: boolean;
  /** The ID of the message or post that contains the link. */
  id?: string;
  /** The position of that message or post in the list. */
  position?: number;
};

/** Shows a preview card for a link, or nothing if the link's metadata can't be loaded. */
export function Embed({referenceUrl, compact, ...cardProps}: Props) {
  const request = useEmbedRequest(referenceUrl);
  const embed = useAppSelector(state => selectEmbed(state, {url: referenceUrl}));
  const isInternal = useAppSelector(state => selectIsInternalEmbed(state, {url: referenceUrl}));
  const loading = !request || Boolean(request.isFetching);

  if (compact) {
    const {url, title, description} = embed ?? {};
    return (
      <CompactEmbed
        referenceUrl={referenceUrl}
        loading={loading}
        url={url}
        title={title}
        description={description}
      />
    );
  }
  if (loading) {
    return (
      <MediaFrame>
        <ActivityIndicator color={white.mediumEmphasis(themeProps)} />
      </MediaFrame>
    );
  }
  if (request.error || !embed) return null;
  // Lists reuse this component for other links. Without a `key`, the previous link's video would
  // continue to play, or its image would appear next to the new title.
  if (isInternal) {
    const {trackEmbedPressed} = cardProps;
    return (
      <InternalEmbed key={referenceUrl} url={referenceUrl} trackEmbedPressed={trackEmbedPressed} />
    );
  }
  return (
    <ExternalEmbed
      key={`${cardProps.id} ${referenceUrl}`}
      embed={{...embed, url: embed.url || referenceUrl}}
      {...cardProps}
    />
  );
}
