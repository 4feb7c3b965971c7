#pragma once

#include "source/Common/Util/LatestResponse.h"
#include "source/Features/Characters/Portraits/CharacterTazoViewModel.h"
#include "source/Features/InfoPopups/InfoPage.h"
#include "source/Features/InfoPopups/Popup/RewardOdds.h"
#include "source/Game/Screens/Tabs.h"

namespace Quib {

class StageRestrictions;
struct RecommendedCharacter;

// The pages of an info popup. Each is given the InfoPage.

// What may be inside, and how likely it is.
class RewardsTabViewModel : public TabElementViewModel {
 public:
  PropertyBinding<bool> ShowLoadingWheel, IsUnknown, ShowNoGuaranteedRewardsNotice, ShowNoPossibleRewardsNotice;
  PropertyBinding<std::vector<std::shared_ptr<RewardOddsGroup>>> RewardOdds;

  int32_t GetTabId() const override;
  void OnTabSelected(const Engine::Any& context) override;
  void OnTabUnselected() override;

 private:
  using Table = std::shared_ptr<RewardInfoList>;
  void RequestTable(const InfoPage& page);
  void Show(const Table& table);
  void ShowNothing();

  bool _isOfCrate = false;  // for a crate, a notice replaces missing guaranteed or possible rewards
  LatestResponse _table;
  DESCRIBED(RewardsTabViewModel)
};

// Who may fight for the crate, and who may defend it.
class AllowedToonsTabViewModel : public TabElementViewModel {
 public:
  PropertyBinding<bool> HasAttackerInfo, HasDefenderInfo;
  PropertyBinding<std::string> AttackerDescription, DefenderDescription;
  PropertyBinding<std::vector<CharacterEntry>> AllowedAttackers, AllowedDefenders;

  int32_t GetTabId() const override;
  void OnTabSelected(const Engine::Any& context) override;
  void OnTabUnselected() override { ClearBindings(); }

  // The characters that the rules name, each once: the recommended ones first, then by strength.
  static std::vector<CharacterEntry> AllowedCharacters(const StageRestrictions& rules,
                                                       const std::vector<RecommendedCharacter>& recommended);
  DESCRIBED(AllowedToonsTabViewModel)
};

// The totem that stands in the arena, and what it can do.
class SpecialMechanicsTabViewModel : public TabElementViewModel {
 public:
  int32_t GetTabId() const override;
  void OnTabSelected(const Engine::Any& context) override;
  void OnTabUnselected() override;

 private:
  Engine::Ref<ViewModel> _totem;  // gets an InjectedSkillsTotemInfo
  DESCRIBED(SpecialMechanicsTabViewModel)
};

}  // namespace Quib
