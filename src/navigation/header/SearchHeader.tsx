import {View} from 'react-native';
import TopBar from '#/ui/header/TopBar';
import {HeaderSearchBar} from '#/ui/inputs/HeaderSearchBar';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import {sizing} from '#/ui/theme/tokens';
import {HeaderBackButton} from './headerButtons';

/** A header with a search field. Screens that render this must hide the header of their route. */
export const SearchHeader = ({onChangeText}: {onChangeText: (text: string) => void}) => (
  <OptimizedSafeAreaView disableBottomSafeArea>
    <TopBar
      flexRight
      leftSlot={
        <View style={{marginEnd: sizing(2)}}>
          <HeaderBackButton />
        </View>
      }
      rightSlot={<HeaderSearchBar autoFocus onChangeText={onChangeText} />}
    />
  </OptimizedSafeAreaView>
);
