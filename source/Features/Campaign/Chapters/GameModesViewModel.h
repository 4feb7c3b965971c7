#pragma once

#include "engine/core/Routine.h"
#include "source/Common/Util/SharedGuard.h"
#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Campaign/ECampaignGroupFlags.h"

namespace Quib {

class CampaignInfo;
class ZaphEventInfo;
struct CampaignsListUpdatedMessage;
struct StoreContextUpdate;

// The campaigns of one group, as cards. The group of events also has the tower and the bosses.
class GameModesViewModel : public InitializableViewModel {
 public:
  using List = std::vector<std::shared_ptr<CampaignInfo>>;
  PropertyBinding<List> Campaigns, FeaturedCampaigns;
  PropertyBinding<std::string> Title;  // the key of the group's name, as on its building
  PropertyBinding<bool> IsEmpty;       // there is nothing to play

  void SetData(const Engine::Any& data) override;    // an ECampaignGroupFlags; anything else keeps the last group
  void ResetData(const Engine::Any& data) override;  // the screen stays and shows another group
  void Initialize() override;
  void OnShow() override;
  void OnHide() override;

 private:
  void HandleList(const CampaignsListUpdatedMessage&);
  void HandleStore(const StoreContextUpdate&) { ShowOffer(); }
  void ShowCampaigns();
  void ShowOffer();
  void ShowTower();
  void HandleBosses(const std::vector<std::shared_ptr<ZaphEventInfo>>&) { ShowBosses(); }
  void HandleBoss(const std::shared_ptr<ZaphEventInfo>&) { ShowBosses(); }
  void ShowBosses();
  void ShowWhetherEmpty();

  ECampaignGroupFlags _group = ECampaignGroupFlags::Fixed;
  List _shown;
  Engine::RoutineHandle _showing;  // runs until the next frame, so that several lists in one frame are shown once
  SharedGuard _bar;
  Engine::Ref<ViewModel> enduranceTowerCard, _offer, _bosses;  // may be missing
  DESCRIBED(GameModesViewModel)
};

}  // namespace Quib
