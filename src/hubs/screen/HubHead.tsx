/*
 * Fills the shared entity header with a hub's cover, avatar, name and organizer.
 */
import type {Hub} from '#/hubs/data/hub/types';
import {Avatar} from '#/ui/avatar/Avatar';
import {EntityHead} from '#/ui/entity/EntityHead';
import {OrganizerLink} from '#/ui/entity/OrganizerLink';
import {AVATAR_HEIGHT, type ScrollAnimatedValue} from '#/ui/header/scrolling';
import {placeholderImages} from '#/ui/media/systemIcons';

/**
 * `hub` is undefined until it has loaded. The header is rendered anyway, with the placeholder
 * cover and no name, and the organizer link waits until there is an organizer name.
 */
export function HubHead({hub, scroll}: {hub?: Hub; scroll: ScrollAnimatedValue}) {
  return (
    <EntityHead
      scroll={scroll}
      cover={hub?.coverImage}
      coverFallback={placeholderImages.placeholder_tournament}
      avatar={<Avatar src={hub?.avatar} size={AVATAR_HEIGHT} />}
      name={hub?.name}
      caption={
        hub?.organizerName && <OrganizerLink id={hub.organizerGuid} name={hub.organizerName} />
      }
    />
  );
}
