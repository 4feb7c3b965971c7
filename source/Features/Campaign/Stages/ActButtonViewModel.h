#pragma once

#include "engine/render/Texture.h"
#include "source/Common/Assets/IAssetLoader.h"
#include "source/Common/Util/LatestResponse.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Game/Badges/InGameNotificationUtils.h"

namespace Quib {

class ActInfo;
struct ActSelectedMessage;

// An act in the list of its chapter. A tap shows its stages.
class ActButtonViewModel : public ViewModelOf<ActInfo> {
 public:
  PropertyBinding<bool> Selected, Enabled, RecentlyUnlocked;
  PropertyBinding<std::string> Title, Name;
  PropertyBinding<std::string> ConcludedStages;  // "3/12"
  PropertyBinding<std::string> LockMessage;
  PropertyBinding<Engine::Ref<Engine::Texture>> ButtonBackground;
  PropertyBinding<bool> WheelEnabled;  // the picture is loading
  PropertyBinding<InGameNotificationUtils::Badge> NotificationBadge;

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  void Click();

 private:
  void HandleAct(const ActSelectedMessage& message);
  void ShowPicture();
  void ShowBadge();

  AssetHandleRef _picture;
  LatestResponse _newestPicture;
  Engine::Ref<ViewModel> _region;  // may be missing
  DESCRIBED(ActButtonViewModel)
};

}  // namespace Quib
