#include "source/Features/Characters/CharacterManualClaimQueueCommand.h"

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/CharacterMessages.h"
#include "source/Features/Characters/CharactersStates.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

struct ManualClaimEnabledConstraint : SharedConstraint<ManualClaimEnabledConstraint> {
  bool Check() const override { return TutorialStatus::AllowsManualClaim(); }
};

CharacterManualClaimQueueCommand::CharacterManualClaimQueueCommand(std::string piecesId)
    : ChangeStateQueueCommand(CharactersStates::MANUAL_CLAIM, EQueuePriority::UIState_ToonUnlockManualClaim, false, {},
                              true),
      _piecesId(std::move(piecesId)) {
  AddConstraint(AtHomeScreenStateConstraint::Instance());
  AddConstraint(ManualClaimEnabledConstraint::Instance());
}

bool CharacterManualClaimQueueCommand::IsValid() {
  const auto characters = The<CharacterFacade>();
  _characterDataInfo = characters->GetCharacterByCharPieceId(_piecesId);
  return ChangeStateQueueCommand::IsValid() && _characterDataInfo && _characterDataInfo->CanUnlock();
}

void CharacterManualClaimQueueCommand::Execute() {
  Morvent::MessageRouter::RaiseMessage(ManualClaimUpdateMessage{_characterDataInfo});
  Morvent::UIManager::Instance().ChangeState(CharactersStates::MANUAL_CLAIM, _characterDataInfo);
  BaseQueueCommand::Execute();
}

}  // namespace Quib
