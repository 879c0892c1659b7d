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
  /** The link as it was written. */
  referenceUrl: string;
  compact?: boolean;
  trackEmbedPressed?: TrackEmbedPressed;
  /** Whether its row is on screen: a video stops when it leaves. */
  viewable?: boolean;
  /** Of the message or post, and that one's place in its list. */
  id?: string;
  position?: number;
};

/** Shows what lies behind a link; nothing where that can't be found out. */
export function Embed({referenceUrl, compact, ...card}: Props) {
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
  // A list hands this view on to other links: no video may be found playing there, and no picture of
  // the last one stand under the next one's name.
  if (isInternal) {
    const {trackEmbedPressed} = card;
    return (
      <InternalEmbed key={referenceUrl} url={referenceUrl} trackEmbedPressed={trackEmbedPressed} />
    );
  }
  return (
    <ExternalEmbed
      key={`${card.id} ${referenceUrl}`}
      embed={{...embed, url: embed.url || referenceUrl}}
      {...card}
    />
  );
}
