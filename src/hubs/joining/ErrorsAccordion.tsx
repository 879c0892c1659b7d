/*
 * Shows the unmet requirements for joining a hub in a box that can be expanded. The caller
 * supplies the finished titles and messages, so only the heading is translated here.
 */
import {useIntl} from 'react-intl';
import type {RequirementError} from '#/games/data/requirements';
import {sharedMessages} from '#/l10n/sharedMessages';
import {appIcons} from '#/ui/media/appIcons';
import Accordion from '#/ui/states/Accordion';
import {Subtitle, Title} from '#/ui/text/TextBlock';
import styled from '#/ui/theme/styled';
import {borderRadii, space, theme} from '#/ui/theme/tokens';

/**
 * The hidden overflow clips the accordion to the rounded corners.
 */
const Box = styled.View`
  overflow: hidden;
  border-radius: ${borderRadii.m};
  background-color: ${theme.base};
`;
const Entry = styled.View`
  padding: 0 ${space.m} ${space.m};
`;

/** Lists the requirements that the player doesn't meet. */
export function ErrorsAccordion({errors}: {errors?: RequirementError[]}) {
  const {formatMessage} = useIntl();
  // Undefined and an empty list both render nothing, so callers needn't check first.
  if (!errors?.length) return null;
  // Titles are the keys of the entries, so they must be unique within the list.
  return (
    <Box>
      <Accordion
        title={formatMessage(sharedMessages.youDontMeetTheRequirementsToJoin)}
        leftIcon={appIcons.icon_circle_cross_red}
      >
        {errors.map(({title, message}) => (
          <Entry key={title}>
            <Title>{title}</Title>
            <Subtitle>{message}</Subtitle>
          </Entry>
        ))}
      </Accordion>
    </Box>
  );
}
