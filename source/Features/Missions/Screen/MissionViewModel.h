#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

class IdleMission;
class MissionsFacade;

// A part of a screen that shows something of the characters' mission. It is updated with the mission while it is shown,
// even if the mission becomes known only then.
class MissionViewModel : public ViewModel {
 public:
  void HandleCreation() override;
  void OnShow() override;
  void OnHide() override;

 protected:
  virtual void UpdateMission() = 0;  // called when the part is shown, and for each change of the mission

  Engine::Ref<MissionsFacade> _missionsFacade;
  std::shared_ptr<IdleMission> _idleMission;  // null: there is none yet, or it isn't shown

 private:
  void HandleMission(const std::shared_ptr<IdleMission>& mission);
  void HandleChange() { UpdateMission(); }
  void Forget();
  DESCRIBED(MissionViewModel)
};

}  // namespace Quib
