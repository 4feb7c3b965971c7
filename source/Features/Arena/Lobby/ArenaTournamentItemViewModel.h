#pragma once

#include "engine/render/Texture.h"
#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Features/Arena/Lobby/BaseArenaTournamentViewModel.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

struct StoreContextUpdate;

// The card of a tournament: the conditions for joining it, and afterwards the state of the player's battles.
class ArenaTournamentItemViewModel : public BaseArenaTournamentViewModel {
 public:
  PropertyBinding<ETournamentState> CardState;
  PropertyBinding<bool> IsUnlocked, IsSpecialEvent;
  PropertyBinding<std::string> Title, Description;
  PropertyBinding<float> LayoutWidth;
  PropertyBinding<bool> ShowTimer;
  PropertyBinding<std::string> Timer, TimerLabel;

  // ---- The price of joining
  PropertyBinding<bool> IsSubscriptionFree, CostIsMaterial, IsCostIconLoaded;
  PropertyBinding<std::string> InscriptionCost;  // "3/1": what the player has, and what it costs
  PropertyBinding<Engine::Color> SubscriptionCostColor;
  PropertyBinding<Engine::Ref<Engine::Sprite>> CostIcon;

  // ---- The player's battles
  PropertyBinding<std::string> SegmentBarTitle, OnGoingDescription;
  PropertyBinding<bool> IsSearchingOpponents;

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;

  // ---- Commands
  void OnGoPressed();
  void OnClaimPressed() { OnGoPressed(); }
  void OnStartPressed();
  void OnEntryRequirementsPressed();
  void OnInfoButtonPressed();

 protected:
  bool _mustKeepPreviousContextWhenNull() const override { return false; }

 private:
  void HandleStore(const StoreContextUpdate&) { UpdateView(); }
  void OnTournamentUpdated(const std::shared_ptr<ArenaTournamentInfo>& tournament, ETournamentUpdateType kind);
  void UpdateView();
  void SetupSpecificViewState();
  void ShowBattles();
  void ShowCost();
  void SetupTimer();

  float _normalCardWidth = 0, _specialCardWidth = 0;
  Engine::Color _costColorRequirementMet{1, 1, 1, 1};
  Engine::Color _costColorRequirementMetInPreview{0.3f, 0.3f, 0.3f, 1};
  Engine::Color _costColorRequirementNotMet{1, 0, 0, 1};
  ServerCountdown _clock{Timer};
  std::shared_ptr<AssetFacade::AssetHandleWrapper> _costIcon = std::make_shared<AssetFacade::AssetHandleWrapper>();
  LatestResponse _newestCostIcon;
  DESCRIBED(ArenaTournamentItemViewModel)
};

}  // namespace Quib
