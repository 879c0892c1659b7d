import {FormattedMessage} from 'react-intl';
import {View} from 'react-native';
import {need} from '#/core/requests/requestArgsHooks';
import {useGetRuleById} from '#/hubs/data/rules/hooks';
import {parseCustomRules} from '#/hubs/data/rules/parseCustomRules';
import {sharedMessages} from '#/l10n/sharedMessages';
import {EDGE} from '#/ui/loaded/edges';
import {Loaded} from '#/ui/loaded/Loaded';
import {noneIfNotFound} from '#/ui/loaded/loading';
import {PlaceholderRows} from '#/ui/loaded/PlaceholderRows';
import {SectionHeading} from '#/ui/loaded/SectionHeading';
import {makeHubRulesParser} from '#/ui/richtext/descriptions';
import Heading from '#/ui/text/Heading';
import styled from '#/ui/theme/styled';
import {space} from '#/ui/theme/tokens';

const Section = styled.View`
  padding: ${space.s} ${EDGE}px ${space.xl};
`;

const parse = makeHubRulesParser({});

export function RulesContent({ruleId}: {ruleId?: string}) {
  const rule = useGetRuleById(() => ({ruleId: need(ruleId)}));
  return (
    <Loaded
      loading={noneIfNotFound(rule)}
      data={rule.data && parseCustomRules(rule.data.body).rules}
      placeholder={<PlaceholderRows pictureSize={0} hasHeading />}
    >
      {rules => (
        <View>
          <SectionHeading>
            <FormattedMessage {...sharedMessages.rules} />
          </SectionHeading>
          {rules.map(({title, content}, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: two sections may have one title
            <Section key={index}>
              {title ? <Heading size={5}>{`${index + 1}. ${title.trim()}`}</Heading> : null}
              {content ? parse({}, content) : null}
            </Section>
          ))}
        </View>
      )}
    </Loaded>
  );
}
