import {View} from 'react-native';
import TopBar from '#/ui/header/TopBar';
import {HeaderSearchBar} from '#/ui/inputs/HeaderSearchBar';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import {sizing} from '#/ui/theme/tokens';
import {HeaderBackButton} from './headerButtons';

/** The header of a screen that is about searching. Its route has none. */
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
