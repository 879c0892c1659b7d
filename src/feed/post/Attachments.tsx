import {createContext, use} from 'react';
import {View} from 'react-native';
import {selectIsAdult} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {Embed} from '#/embeds/cards/Embed';
import {ImageEmbed} from '#/embeds/cards/ImageEmbed';
import VideoEmbed from '#/embeds/video/VideoEmbed';
import {
  isEmbedReference,
  isImageUploadReference,
  isVideoReference,
  selectPostReferences,
} from '#/feed/data/selectors';
import {type DisplayedPost, useTracking} from './useTracking';

/**
 * The IDs of the posts on screen, so that a video stops when its post is scrolled away. This is a
 * context, so that only posts with a video or link rerender while the user scrolls.
 */
export const ViewablePostsContext = createContext<readonly string[]>([]);

/** Shows the first video, the first image and the first link of a post or comment. */
export function Attachments({post}: {post: DisplayedPost}) {
  const {id, feedId, isComment, position = 0} = post;
  const references = useAppSelector(state => selectPostReferences(state, {postId: id}));
  const isAdult = useAppSelector(selectIsAdult);
  const {trackEmbedPressed} = useTracking(post);
  const videoUrl = references?.find(isVideoReference)?.url;
  const image = references?.find(isImageUploadReference);
  const embedUrl = references?.find(isEmbedReference)?.url;
  // The context contains only the IDs of posts. For a comment, `feedId` is the ID of its post.
  const visiblePostId = isComment ? feedId : id;
  const viewable =
    Boolean(videoUrl || embedUrl) && use(ViewablePostsContext).includes(visiblePostId);
  return (
    <>
      {videoUrl ? (
        <View>
          <VideoEmbed referenceUrl={videoUrl} conversionPoint="post" viewable={viewable} />
        </View>
      ) : null}
      {image?.url ? (
        <ImageEmbed
          id={id}
          trackEmbedPressed={trackEmbedPressed}
          url={image.url}
          index={position}
          sensitiveContent={image.is_sensitive_content}
          canSeeSensitiveContent={isAdult}
        />
      ) : null}
      {embedUrl ? (
        <Embed
          referenceUrl={embedUrl}
          id={id}
          position={position}
          viewable={viewable}
          trackEmbedPressed={trackEmbedPressed}
        />
      ) : null}
    </>
  );
}
