/*
 * Renders the rows between messages: dividers, the beginning of the channel, the welcome title and
 * the notice about new members. Dividers and the beginning share `LineBehind`, which takes a plain
 * string, so their texts are formatted first. The labels with a day or time are computed from
 * `useNow` during rendering, not stored.
 */
import {DateTime} from 'luxon';
import {Fragment} from 'react';
import {FormattedMessage, useIntl} from 'react-intl';
import {UserNickname} from '#/chat/screens/people/UserNickname';
import {normalizeEpoch} from '#/chat/state/messages/normalizeEpoch';
import type {Message} from '#/chat/state/messages/types';
import {useNow} from '#/core/hooks/useNow';
import {isSameDay} from '#/core/time/comparisons';
import {formatDate, formatRecentTime} from '#/l10n/dateTexts';
import {sharedMessages} from '#/l10n/sharedMessages';
import Heading from '#/ui/text/Heading';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {inset, interaction, space, white} from '#/ui/theme/tokens';

const DividerRow = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${space.s};
  margin: ${space.xl} ${space.m} 0;
`;

/**
 * Both lines grow equally, which keeps the text between them in the middle.
 */
const DividerLine = styled.View`
  flex: 1;
  height: 1px;
  background-color: ${interaction.focused};
`;

const SmallText = styled(Text).attrs({size: 'small'})`
  color: ${white.mediumEmphasis};
`;

const CenteredText = styled(Text)`
  padding: ${space.m} ${space.m} 0;
  text-align: center;
`;

const WelcomeHeading = styled(Heading)`
  padding: ${inset.xl};
  text-align: center;
`;

/** A text between two horizontal lines. */
const LineBehind = ({children}: {children: string}) => (
  <DividerRow>
    <DividerLine />
    <SmallText>{children}</SmallText>
    <DividerLine />
  </DividerRow>
);

export function BeginningMessage() {
  return <LineBehind>{useIntl().formatMessage(sharedMessages.startOfMessages)}</LineBehind>;
}

export function TimestampDivider({timestamp}: {timestamp: number}) {
  const {formatMessage, locale} = useIntl();
  // Use the current time, because "today" becomes "yesterday" if the chat stays open past midnight.
  const now = useNow();
  // Subtracts a calendar day, not 24 hours. On a day with 25 hours, when the clocks go back, 24
  // hours before 23:30 would still be the same day.
  const yesterday = DateTime.fromMillis(now).minus({days: 1}).toMillis();
  if (isSameDay(timestamp, now))
    return <LineBehind>{formatMessage(sharedMessages.today)}</LineBehind>;
  return (
    <LineBehind>
      {isSameDay(timestamp, yesterday)
        ? formatMessage(sharedMessages.yesterday)
        : formatDate(timestamp, 'shortDay', locale)}
    </LineBehind>
  );
}

/** The notice that users have joined the room. */
export function JoinChannelEvent({event: {channelId, timestamp, userIds = []}}: {event: Message}) {
  const {locale} = useIntl();
  const now = useNow();
  const names = userIds.map(userId => (
    <UserNickname key={userId} userId={userId} channelId={channelId} />
  ));
  // The last name is separate because the translated sentence places it by itself. For users a, b
  // and c, `firstUsers` shows "a, b" and `lastUser` is c. For a single user, `firstUsers` is
  // empty, and the singular text is used.
  const lastUser = names.at(-1);
  const firstUsers = names.slice(0, -1).map((name, index) => (
    <Fragment key={name.key}>
      {index > 0 && ', '}
      {name}
    </Fragment>
  ));
  // The leading space separates the time from the sentence before it.
  const time = ` ${formatRecentTime(normalizeEpoch(timestamp), now, locale)}`;
  // Without any user ids there is nobody to name, so the row stays empty. This return must come
  // after the hooks, which React needs in the same order on each render.
  if (!lastUser) return null;
  return (
    <CenteredText>
      {firstUsers.length > 0 ? (
        <FormattedMessage
          {...sharedMessages.usersJoined}
          values={{firstUsers: <Text>{firstUsers}</Text>, lastUser}}
        />
      ) : (
        <FormattedMessage {...sharedMessages.userJoined} values={{user: lastUser}} />
      )}
      <SmallText>{time}</SmallText>
    </CenteredText>
  );
}

export const Onboarding = () => (
  <WelcomeHeading size={5}>
    <FormattedMessage {...sharedMessages.titleForOwner} />
  </WelcomeHeading>
);
