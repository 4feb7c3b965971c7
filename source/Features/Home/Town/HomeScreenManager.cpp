#include "source/Features/Home/Town/HomeScreenManager.h"

#include "framework/UI/UIManager.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

using Morvent::UIManager;

DESCRIBE(HomeScreenManager, Engine::Component);

void HomeScreenManager::HandleCreation() {
  if (_instance) return Engine::Destroy(&Owner());
  _instance = this;
  UIManager::Instance().OnBeforeViewStateChange.Add(Engine::Bind<&HomeScreenManager::FollowState>(this));
}

void HomeScreenManager::FollowState(const std::string& previous, const std::string& next, int32_t layer,
                                    const Engine::Any&) {
  // The running figure that is shown during a slow response doesn't cover the town: the player may still tap the
  // houses.
  const std::string& overlay = next == UIStateConstants::NONE ? previous : next;
  if (overlay == UIStateConstants::LOADING_ZIPPLET) return;
  if (layer == 0) {
    if (previous == UIStateConstants::HOME) {
      Leave();
    } else if (next == UIStateConstants::HOME) {
      Enter();
    }
  } else if (UIManagerUtils::IsAtUIState(UIStateConstants::HOME)) {
    next == UIStateConstants::NONE ? Enter() : Leave();
  }
}

void HomeScreenManager::Enter() {
  if (!std::exchange(_isAtHome, true)) OnEnterHomeScreenEvent.Raise();
}
void HomeScreenManager::Leave() {
  if (std::exchange(_isAtHome, false)) OnBeforeLeaveHomeScreenEvent.Raise();
}

}  // namespace Quib
