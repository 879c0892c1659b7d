/*
 * Renders an error panel whose button opens a sheet with one bullet per unmet requirement. The
 * caller decides whether there is anything to report and passes texts that are ready for display.
 * The only state kept here is whether the sheet is open: the panel's button sets it, while
 * dismissing the sheet and pressing the wide button at its end both clear it. Titles serve as
 * React keys, so two errors must not share one.
 */
import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import Button from '#/ui/buttons/Button';
import {WideButton} from '#/ui/buttons/WideButton';
import {useToggle} from '#/ui/hooks/useToggle';
import ActionSheet from '#/ui/sheets/ActionSheet';
import Panel from '#/ui/surfaces/Panel';
import TextBlock from '#/ui/text/TextBlock';
import {sizing} from '#/ui/theme/tokens';
import {Bullet, Column, JoinSection, MutedText} from '../layout';

/** Tells the user that they can't play yet, and lists the reasons in a sheet. */
export function BaseRequirements({errors}: {errors: {title: string; message: string}[]}) {
  const {formatMessage} = useIntl();
  const [isOpen, , open, close] = useToggle();
  // The same sentence appears twice: as the subtitle of the panel and as the introduction in the
  // sheet.
  const advice = formatMessage(sharedMessages.beforePlayCompleteRequirements);
  return (
    <JoinSection>
      <Panel
        compact
        variant="error"
        titleSize="large"
        title={formatMessage(sharedMessages.youDontMeetTheRequirementsToPlay)}
        subtitle={advice}
        buttonComponent={
          <Button variant="filled" color="alternative" onPress={open}>
            {formatMessage(sharedMessages.viewRequirements)}
          </Button>
        }
      />
      <ActionSheet
        isVisible={isOpen}
        onClose={close}
        enableScrollView
        title={formatMessage(sharedMessages.requirements)}
      >
        <Column style={{gap: sizing(4)}}>
          <MutedText>{advice}</MutedText>
          {errors.map(({title, message}) => (
            <Bullet key={title}>
              <TextBlock title={title} subtitle={message} />
            </Bullet>
          ))}
          <WideButton color="alternative" onPress={close}>
            {formatMessage(sharedMessages.close)}
          </WideButton>
        </Column>
      </ActionSheet>
    </JoinSection>
  );
}
