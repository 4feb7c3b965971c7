#pragma once

#include "source/Common/Bindings/Lists/PooledScrollableBinding.h"
#include "source/Common/Util/SharedGuard.h"
#include "source/Features/Campaign/Stages/CampaignStageViewModel.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

struct ActSelectedMessage;
struct CampaignsListUpdatedMessage;
struct StoreContextUpdate;

// The list of an act's stages, with cards only for the visible ones.
class CampaignScrollableBinding : public PooledScrollableBinding<CampaignStageViewModel, std::shared_ptr<StageInfo>> {
  DESCRIBED(CampaignScrollableBinding)
};

// The act that the player looks at. It is set by an ActSelectedMessage.
class CampaignActViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::string> Title, Description;
  PropertyBinding<std::string> CampaignImagePath;
  PropertyBinding<std::vector<std::shared_ptr<StageInfo>>> Stages;
  PropertyBinding<bool> HasTimer;
  PropertyBinding<std::string> Timer;                               // the time until all stages can be won again
  PropertyBinding<std::shared_ptr<StageInfo>> ScrollElementTarget;  // the first stage that the player hasn't won

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;

 private:
  void HandleAct(const ActSelectedMessage& message);
  void HandleRewards();
  void HandleCampaign(const CampaignUpdatedMessage& message);
  void HandleList(const CampaignsListUpdatedMessage&);
  void HandleStore(const StoreContextUpdate&) { ShowOffer(); }
  void LeaveIfOver();
  void ShowCover();
  void ShowStages();
  void ShowOffer();
  void ShowReset();
  void RequestRewards() const;

  std::shared_ptr<ActInfo> _act;  // null until one is selected
  ServerCountdown _clock{Timer, Engine::Bind<&CampaignActViewModel::ShowReset>(this)};
  SharedGuard _bar;
  Engine::Ref<Engine::SceneObject> _cover;
  Engine::Ref<CampaignScrollableBinding> _stageList;
  Engine::Ref<ViewModel> _offer, _energy;  // may be missing
  DESCRIBED(CampaignActViewModel)
};

}  // namespace Quib
