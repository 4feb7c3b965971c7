#include "source/Features/Home/Buttons/QuibStateFlowComponent.h"

#include "framework/Locator/ServiceFactory.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Bindings/SpamBlocker.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/Gacha/GachaFacade.h"
#include "source/Features/Gacha/GachaStates.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

DESCRIBE(QuibStateFlowComponent, Engine::Component, OnPointerClick);

template <class T>
static Engine::Ref<T> Service(bool onlyExisting = false) {
  return Glidan::ServiceFactory::Instance().Resolve<T>(onlyExisting);
}

// If the war has ended while the player was in the campaign, the war's map can't be shown any more.
static bool HasWarEnded() {
  return UIManagerUtils::IsAtUIState(UIStateConstants::CAMPAIGN) &&
         !Service<AllianceWarsFacade>()->GetCurrentEventData();
}

static bool IsGachaRunning() {
  auto gacha = Service<GachaFacade>(true);
  return gacha && UIManagerUtils::IsAtUIState(GachaStates::GACHA) && gacha->GachaLocked();
}

void QuibStateFlowComponent::OnPointerClick() {
  if (!SpamBlocker::IsSpamFree()) return;
  const bool isAtWar = Service<QuibStateManager>()->CurrentState() == GameState::AllianceWars;
  if (isAtWar && HasWarEnded()) {
    Morvent::UIManager::Instance().ChangeState(UIStateConstants::HOME);
  } else if (isAtWar || !IsGachaRunning()) {
    Service<BackButtonFacade>()->GoBack();
  }
}

}  // namespace Quib
