/*
 * Renders a scrolling menu from the current user in the store and from lists of links. The lists
 * come from useMenuNavigationItems as MenuItem objects, to which the screen adds the shop and the
 * developer menu, and Section turns each list into rows. A row only calls the action of its item,
 * so the rows don't know whether they lead to a screen or to a web page. Logging out is just a
 * dispatched action, and its progress comes back through the store.
 */
import {useNavigation} from '@react-navigation/native';
import {use} from 'react';
import {FormattedNumber, useIntl} from 'react-intl';
import {ScrollView} from 'react-native';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import {
  selectCurrentUserAvatar,
  selectCurrentUserBalance,
  selectCurrentUserId,
  selectCurrentUserNickname,
} from '#/auth/currentUser/account';
import {selectCurrentUserHasTag} from '#/auth/currentUser/roles';
import {logout} from '#/auth/tokens/actions';
import {selectIsSigningOut} from '#/auth/tokens/selectors';
import {getSetting} from '#/core/config/settings';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useOpenWeb} from '#/navigation/links/useOpenWeb';
import {SCREEN_PADDING, useBottomPadding} from '#/ui/async/screenPadding';
import {IsInFrontContext} from '#/ui/async/tabContexts';
import {Avatar} from '#/ui/avatar/Avatar';
import Button from '#/ui/buttons/Button';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import Divider from '#/ui/surfaces/Divider';
import ListContent from '#/ui/surfaces/ListContent';
import Overline from '#/ui/text/Overline';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {primary, sizing, space, white} from '#/ui/theme/tokens';
import {type MenuItem, useMenuNavigationItems} from './useMenuNavigationItems';

/** Users with this tag see the developer tools even in production builds. */
const DEVELOPER_TAG = 'MOBILE_TEAM';

const Row = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${space.xs};
`;
const PointsText = styled(Text).attrs({weight: 'bold'})`
  color: ${primary.enabled};
`;
const Subtitle = styled(Text).attrs({size: 'small'})`
  color: ${white.mediumEmphasis};
`;
const SectionDivider = styled(Divider)`
  margin: ${space.s} 0;
`;
const SectionTitle = styled(Overline)`
  margin: ${space.s} 0;
`;

/**
 * The arrow is the same in each row, so one immutable element serves them all.
 */
const arrowIcon = <Icon source={appIcons.icon_arrow_right} isRTLAware />;

/**
 * Renders the divider and title together with the rows, so an empty list leaves neither behind.
 * Titles are also the React keys, so they have to be unique within a section.
 */
function Section({title, items}: {title: string; items: readonly MenuItem[]}) {
  if (items.length === 0) return null;
  return (
    <>
      <SectionDivider />
      <SectionTitle>{title}</SectionTitle>
      {items.map(item => (
        <ListContent
          key={item.title}
          middleSlot={
            <>
              <Text weight="bold">{item.title}</Text>
              {item.subTitle && <Subtitle>{item.subTitle}</Subtitle>}
            </>
          }
          rightSlot={arrowIcon}
          onPress={item.navigationAction}
        />
      ))}
    </>
  );
}

/**
 * Reads the user from the store itself instead of taking props, so a new balance rerenders this
 * row without rerendering the whole menu. Pressing the row does nothing while there is no user ID.
 */
function ProfileRow() {
  const navigation = useNavigation();
  const id = useAppSelector(selectCurrentUserId);
  const nickname = useAppSelector(selectCurrentUserNickname);
  const avatar = useAppSelector(selectCurrentUserAvatar);
  // Only undefined hides the points. A balance of 0 is still shown as 0.
  const balance = useAppSelector(selectCurrentUserBalance);
  return (
    <ListContent
      testID="MyProfile"
      leftSlot={<Avatar src={avatar} size={sizing(12)} />}
      middleSlot={
        <>
          <Text weight="bold">{nickname}</Text>
          {balance !== undefined && (
            <Row>
              <Icon
                source={appIcons.icon_zelvanpoint}
                size={sizing(4)}
                color={primary.enabled(themeProps)}
              />
              <PointsText>
                <FormattedNumber value={balance} />
              </PointsText>
            </Row>
          )}
        </>
      }
      rightSlot={arrowIcon}
      onPress={() => id && navigation.navigate('User', {id})}
    />
  );
}

/** The menu tab, with the player's profile, links to other screens, and the logout button. */
export function MenuScreen() {
  const {formatMessage} = useIntl();
  // Used as a margin of the scroll view, not as padding of its content. Otherwise, scrolled rows
  // would move up into the inset.
  const {top} = useSafeAreaInsets();
  // Replaces SCREEN_PADDING at the bottom only, because React Native prefers the padding of a
  // single side to the general one.
  const paddingBottom = useBottomPadding();
  const navigation = useNavigation();
  const dispatch = useAppDispatch();
  const hasTag = useAppSelector(state => selectCurrentUserHasTag(state, DEVELOPER_TAG));
  // Either condition is enough: a user with the tag sees the tools in a 'prod' build, and
  // everybody sees them in a build for another environment, such as 'stage'.
  const isDeveloper = hasTag || getSetting('__ZELVAN_ENV__') !== 'prod';
  const isSigningOut = useAppSelector(selectIsSigningOut);
  const {playItems, settingsItems, otherItems} = useMenuNavigationItems();
  const {openWeb} = useOpenWeb('shop');
  const developerMenu = {
    title: 'Developer Menu',
    navigationAction: () => navigation.navigate('Storybook', {}),
  };
  // Goes in front of otherItems, so the last section has at least this row even if no other link
  // is available.
  const shop = {title: formatMessage(sharedMessages.shop), navigationAction: openWeb};
  // On iOS, a tap on the status bar scrolls a view to the top only if no other scroll view on the
  // screen accepts the tap too. That's why scrollsToTop depends on the context instead of being
  // always on.
  return (
    <ScrollView
      scrollsToTop={use(IsInFrontContext)}
      style={{marginTop: top}}
      contentContainerStyle={{padding: SCREEN_PADDING, paddingBottom}}
    >
      <ProfileRow />
      {isDeveloper && <Section title="Developer Tools" items={[developerMenu]} />}
      <Section title={formatMessage(sharedMessages.play)} items={playItems} />
      <Section title={formatMessage(sharedMessages.settings)} items={settingsItems} />
      <Section title={formatMessage(sharedMessages.other)} items={[shop, ...otherItems]} />
      <SectionDivider />
      <Button color="alternative" isLoading={isSigningOut} onPress={() => dispatch(logout())}>
        {formatMessage(sharedMessages.logout)}
      </Button>
    </ScrollView>
  );
}
