/*
 * Shows autocomplete suggestions for a text field, with a local list in the role of the server.
 * Typing and picking an option both write to the same `query` state, which feeds the field as well
 * as the suggestions. The initial query "a" matches "ada", "adrian" and "alma", so there are
 * results to show before anybody types.
 */
import {useState} from 'react';
import {Option, OptionImage, OptionText} from '#/ui/autocomplete/AutoCompleteOptions';
import QueryAwareAutocompleteOptions from '#/ui/autocomplete/QueryAwareAutocompleteOptions';
import {Avatar} from '#/ui/avatar/Avatar';
import TextInput from '#/ui/inputs/TextInput';
import styled from '#/ui/theme/styled';
import {inset, sizing} from '#/ui/theme/tokens';

const PLAYERS = ['ada', 'adrian', 'alma', 'bela', 'boris', 'kit', 'nimbus', 'quick_silver'];

const Screen = styled.View`
  padding: ${inset.m};
  padding-top: ${sizing(50)}px;
`;

/** Delays the results, like a real server. */
const searchPlayers = async (query: string) => {
  // Without this wait the promise would settle almost at once, and a state of loading could hardly
  // be seen.
  await new Promise(resolve => setTimeout(resolve, 200));
  // The comparison is case-sensitive and looks at the start of the name: "bo" finds "boris", but
  // "Bo" finds nothing.
  return PLAYERS.filter(name => name.startsWith(query));
};

export default function Suggestions() {
  const [query, setQuery] = useState('a');
  return (
    <Screen>
      <QueryAwareAutocompleteOptions
        query={query}
        request={searchPlayers}
        keyExtractor={name => name}
        onOptionPress={setQuery}
        onHide={() => setQuery('')}
        renderOption={({item}) => (
          <Option>
            <OptionImage>
              <Avatar size={sizing(6)} />
            </OptionImage>
            <OptionText>{item}</OptionText>
          </Option>
        )}
      />
      <TextInput placeholder="A player's name" value={query} onChangeText={setQuery} />
    </Screen>
  );
}
