#pragma once

#include "engine/core/Routine.h"
#include "source/Common/Util/Held.h"
#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Campaign/ECampaignGroupFlags.h"

namespace Quib {

class CampaignInfo;
class ZaphEventInfo;
struct CampaignsListUpdatedMessage;
struct StoreContextUpdate;

// The campaigns of one group, as cards. Beside those of events stand the tower and the bosses.
class GameModesViewModel : public InitializableViewModel {
 public:
  using List = std::vector<std::shared_ptr<CampaignInfo>>;
  PropertyBinding<List> Campaigns, FeaturedCampaigns;
  PropertyBinding<std::string> Title;  // its key: the name of the house that opens this group
  PropertyBinding<bool> IsEmpty;       // there is nothing to play

  void SetData(const Engine::Any& data) override;    // an ECampaignGroupFlags, else the group stays
  void ResetData(const Engine::Any& data) override;  // another group takes the place of this one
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
  Engine::RoutineHandle _showing;  // in the next frame, however many lists come in this one
  Held _bar;
  Engine::Ref<ViewModel> enduranceTowerCard, _offer, _bosses;  // may be missing
  DESCRIBED(GameModesViewModel)
};

}  // namespace Quib
