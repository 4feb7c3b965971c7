#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"
#include "source/Features/Alliance/JoinOffer.h"

namespace Quib {

enum class EAllianceChangeType : int32_t;

// All about an alliance that the player may join, and the button for it.
class AllianceSearchResultBaseViewModel : public ViewModelOf<SearchAllianceResult> {
 public:
  PropertyBinding<std::string> AllianceName, Description, NumberOfPlayers, AllianceTrophies, MinLevel, MinTrophy;
  PropertyBinding<AllianceFlagSourceAndPaletteAssetIds> FlagSourceAndPaletteAssetIds;
  PropertyBinding<int64_t> Rank;
  PropertyBinding<bool> JoinButtonInteractable, IsTooEarlyToJoin;
  PropertyBinding<int32_t> JoinButtonState;  // an EJoinButtonState
  PropertyBinding<std::string> JoinButtonLabel;

  void HandleCreation() override;
  void OnShow() override;
  void OnJoinPressed();
  void OnAllianceFlagClick();

 protected:
  void ShowAlliance();

 private:
  void HandleAllianceChanged(EAllianceChangeType) { ShowJoinButton(); }
  void ShowJoinButton();
  void ReloadAlliance(const std::shared_ptr<SearchAllianceResult>& alliance);

  JoinOffer _offer;
  DESCRIBED(AllianceSearchResultBaseViewModel)
};

// The alliance that is selected in the results of a search.
class AllianceSearchDetailsViewModel : public AllianceSearchResultBaseViewModel {
 public:
  void HandleCreation() override;

 private:
  void HandleRowSelected(const std::shared_ptr<SearchAllianceResult>& alliance);
  DESCRIBED(AllianceSearchDetailsViewModel)
};

}  // namespace Quib
