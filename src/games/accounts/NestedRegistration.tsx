import {useEffect, useEffectEvent, useRef, useState} from 'react';
import navigationService from '#/navigation/navigationService';
import {ManualRegistration} from './ManualRegistration';
import {RegisterGameRow} from './RegisterGameRow';
import {RegistrationLayout, useShowRegisteredToast} from './RegistrationLayout';
import {useRegistrationGame} from './useRegistrationGame';

type Props = {
  gameId: string;
  isBottomSheet?: boolean;
  /** Whether the form of a child game is open above this screen. */
  isCovered?: boolean;
  onDone(): void;
};

/**
 * The screen or sheet for a parent game, which is linked through its child games. Each child that
 * isn't linked yet has a row.
 */
export function NestedRegistration({gameId, isBottomSheet, isCovered, onDone}: Props) {
  const showRegisteredToast = useShowRegisteredToast();
  const {game, children, request} = useRegistrationGame(gameId);
  /** The child game whose form is shown instead of the rows. Only used in a bottom sheet. */
  const [childId, setChildId] = useState<string>();

  const isShown = Boolean(game) && !isCovered && !childId;
  const remainingCount = children.length;
  const isRegistered = game?.isRegistered;
  const hadRemainingChildren = useRef(false);
  // Show a toast if the last child was linked by pressing its row. If it was linked through a form
  // instead, the form has already shown a toast.
  const finish = useEffectEvent(() => {
    if (hadRemainingChildren.current && remainingCount === 0) showRegisteredToast();
    onDone();
  });
  // Close the form when no child is left to link, or when the game itself has been linked.
  useEffect(() => {
    if (isShown && (remainingCount === 0 || isRegistered)) finish();
    hadRemainingChildren.current = isShown && remainingCount > 0;
  }, [isShown, remainingCount, isRegistered]);

  if (childId)
    return (
      <ManualRegistration gameId={childId} isBottomSheet onDone={() => setChildId(undefined)} />
    );
  const openForm = (id: string) =>
    isBottomSheet ? setChildId(id) : navigationService.navigate('ManualRegistration', {gameId: id});
  return (
    <RegistrationLayout game={game} request={request} isBottomSheet={isBottomSheet}>
      {children.flatMap(({id, platforms}) =>
        (platforms?.length ? platforms : [undefined]).map(platform => (
          <RegisterGameRow
            key={`${id} ${platform}`}
            gameId={id}
            platform={platform}
            openForm={() => openForm(id)}
          />
        )),
      )}
    </RegistrationLayout>
  );
}
