import type {ComponentProps, ReactElement, ReactNode} from 'react';
import {FormattedMessage, useIntl} from 'react-intl';
import {UserAvatar} from '#/chat/screens/people/UserAvatar';
import {useBackgroundRefetch} from '#/core/device/useBackgroundRefetch';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import {Feed} from '#/feed/home/Feed';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {LoadingState} from '#/ui/async/loadingState';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import {EntityHead} from '#/ui/entity/EntityHead';
import {EntityPage, useEntityScroll} from '#/ui/entity/EntityPage';
import {AVATAR_HEIGHT} from '#/ui/header/scrolling';
import Card from '#/ui/surfaces/Card';
import Text from '#/ui/text/Text';
import {Subtitle} from '#/ui/text/TextBlock';
import styled from '#/ui/theme/styled';
import {space} from '#/ui/theme/tokens';
import {useGetFollowship} from '#/users/data/followship/hooks';
import {selectFollowersCount} from '#/users/data/followship/selectors';

const NoticeCard = styled(Card)`
  gap: ${space.s};
  margin: ${SCREEN_PADDING}px;
  padding: ${SCREEN_PADDING}px;
`;
const CenteredText = styled(Text)`
  text-align: center;
`;

export const ProfileNotice = ({children}: {children: string}) => (
  <NoticeCard elevated>
    <CenteredText>{children}</CenteredText>
  </NoticeCard>
);

/** An error message for a profile page whose params don't identify a user or organizer. */
export const UnknownProfile = ({params}: {params: Record<string, string | undefined>}) => (
  <NoticeCard elevated>
    <Text>
      <FormattedMessage {...sharedMessages.errorRetrievingUserDataTryAgainOrLogout} />
    </Text>
    {Object.entries(params).map(([name, value]) => (
      <Subtitle key={name}>{`${name}: ${value || '-'}`}</Subtitle>
    ))}
  </NoticeCard>
);

type Props = Pick<ComponentProps<typeof EntityPage>, 'rightSlot'> & {
  /** The ID of the user or organizer. */
  id?: string;
  type?: 'user' | 'organizer';
  /** False until the app knows whether the signed-in user has blocked this user. */
  canShowPosts?: boolean;
  name?: string;
  avatar?: string;
  cover?: string | null;
  verified?: boolean;
  /**
   * The loading state of the profile. Pull to refresh reloads the profile. An error is shown
   * instead of the posts.
   */
  request: LoadingState;
  /** Shown instead of the posts, for example a notice that this user is blocked. */
  postsReplacement?: ReactElement;
  /** Shown between the profile's header and the posts. */
  children?: ReactNode;
};

/** The profile page of a user or an organizer, with a feed of their posts. */
export function ProfilePage({
  id,
  type = 'user',
  canShowPosts = true,
  name,
  avatar,
  cover,
  verified,
  request,
  postsReplacement,
  rightSlot,
  children,
}: Props) {
  const {formatMessage} = useIntl();
  const {scroll, listProps} = useEntityScroll();
  const followship = useGetFollowship(() => ({id: skipIfMissing(id)}));
  const amount = useAppSelector(state => selectFollowersCount(state, {id}));
  const headerRequest: LoadingState = {
    ...request,
    revalidate(options) {
      request.revalidate(options);
      followship.revalidate(options);
    },
  };
  // If the page was opened offline, the profile is still missing. Load it after a reconnect.
  useBackgroundRefetch(options => !name && headerRequest.revalidate(options));
  return (
    <EntityPage scrollAnimatedValue={scroll} title={name} rightSlot={rightSlot}>
      <Feed
        key={id}
        {...listProps}
        testID="ProfileFeed"
        profile={{id: id ?? '', type}}
        shouldFetchPosts={Boolean(id) && canShowPosts && !postsReplacement}
        headerRequest={headerRequest}
        placeholder={null}
        empty={
          postsReplacement ?? <ProfileNotice>{formatMessage(sharedMessages.noPosts)}</ProfileNotice>
        }
        ListHeaderComponent={
          <>
            <EntityHead
              scroll={scroll}
              cover={cover}
              name={name}
              verified={verified}
              avatar={
                <UserAvatar
                  userId={id}
                  src={avatar}
                  size={AVATAR_HEIGHT}
                  statusSize="big"
                  showAvailability={false}
                  testID="profileAvatar"
                />
              }
              caption={
                amount === undefined
                  ? undefined
                  : formatMessage(sharedMessages.xFollowers, {amount})
              }
            />
            {children}
          </>
        }
      />
    </EntityPage>
  );
}
