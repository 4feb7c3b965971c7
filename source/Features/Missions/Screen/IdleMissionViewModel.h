#pragma once

#include <optional>

#include "source/Features/Missions/Screen/MissionViewModel.h"
#include "source/Features/Missions/Screen/QuickCollectController.h"

namespace Engine {
struct AudioClip;
}

namespace Quib {

// The screen of the characters' mission, with the quick claim. A player who leaves it with empty places is first asked
// whether to fill them.
class IdleMissionViewModel : public MissionViewModel {
 public:
  PropertyBinding<bool> ShowQuickCollect, EnableQuickCollect, IsQuickCollectFree;
  PropertyBinding<bool> HasNoCharacters;
  PropertyBinding<std::string> QuickCollectCost;
  PropertyBinding<std::shared_ptr<GIModel>> QuickCollectCostItem;

  void OnShow() override;
  void OnHide() override;
  void OnQuickCollectButtonClicked();
  void CurtainTransition();

 private:
  void UpdateMission() override;
  void AwaitHomeButton();
  void ConfirmQuickCollect(const std::string& title, const std::string& description) const;

  Engine::Ref<Engine::SceneObject> _stage;  // on which the characters walk about
  Engine::Ref<Engine::AudioClip> _music;    // null: the home screen's music continues
  std::optional<QuickCollectController> _quickCollect;
  DESCRIBED(IdleMissionViewModel)
};

}  // namespace Quib
