#include "source/Features/Home/Buttons/QuibStateFlowComponent.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Bindings/SpamBlocker.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/Gacha/GachaFacade.h"
#include "source/Features/Gacha/GachaStates.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(QuibStateFlowComponent, Engine::Component, OnPointerClick);

// If the war has ended while the player was in the campaign, the war's map can't be shown any more.
static bool HasWarEnded() {
  return UIManagerUtils::IsAtUIState(UIStateConstants::CAMPAIGN) && !The<AllianceWarsFacade>()->GetCurrentEventData();
}

static bool IsGachaRunning() {
  const auto gacha = Glidan::ServiceFactory::Instance().Resolve<GachaFacade>(true);  // `The` would make one
  return gacha && UIManagerUtils::IsAtUIState(GachaStates::GACHA) && gacha->GachaLocked();
}

void QuibStateFlowComponent::OnPointerClick() {
  if (!SpamBlocker::IsSpamFree()) return;
  const bool isAtWar = The<QuibStateManager>()->CurrentState() == GameState::AllianceWars;
  if (isAtWar && HasWarEnded()) {
    Morvent::UIManager::Instance().ChangeState(UIStateConstants::HOME);
  } else if (isAtWar || !IsGachaRunning()) {
    The<BackButtonFacade>()->GoBack();
  }
}

}  // namespace Quib
