import {useEffect, useEffectEvent, useRef, useState} from 'react';
import navigationService from '#/navigation/navigationService';
import {ManualRegistration} from './ManualRegistration';
import {RegisterGameRow} from './RegisterGameRow';
import {RegistrationLayout, useShowRegisteredToast} from './RegistrationLayout';
import {useRegistrationGame} from './useRegistrationGame';

type Props = {
  gameId: string;
  isBottomSheet?: boolean;
  /** By a child's form, which ends first and tells of its success itself. */
  isCovered?: boolean;
  onDone(): void;
};

/** A game that is linked through its children: a row for each that is left. */
export function NestedRegistration({gameId, isBottomSheet, isCovered, onDone}: Props) {
  const showRegisteredToast = useShowRegisteredToast();
  const {game, children, loading} = useRegistrationGame(gameId);
  /** In a sheet, a child's form takes the place of the rows. */
  const [childId, setChildId] = useState<string>();

  const isShown = Boolean(game) && !isCovered && !childId;
  const remainingCount = children.length;
  const isRegistered = game?.isRegistered;
  const hadRemainingChildren = useRef(false);
  const finish = useEffectEvent(() => {
    if (hadRemainingChildren.current && remainingCount === 0) showRegisteredToast();
    onDone();
  });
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
    <RegistrationLayout game={game} loading={loading} isBottomSheet={isBottomSheet}>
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
