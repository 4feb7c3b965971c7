#pragma once

#include "source/Battle/Common/CustomFloat.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/AllianceWars/AllianceWarsTotemInfo.h"
#include "source/Features/AllianceWars/Nodes/TrackedNode.h"

namespace Quib {

// The effect of a buff on the defenders of a node.
struct AllianceWarsBuffItemViewModelContext {
  std::string BuffPaletteId;
  bool IsExhausted = false;
  Battle::CustomFloat TotalPowerBonus;  // 0.1: a tenth
  std::string DescriptionLocKey;        // a text's key; {0} is the percentage
};

class AllianceWarsBuffItemViewModel : public ViewModelOf<AllianceWarsBuffItemViewModelContext> {
 public:
  PropertyBinding<BuffPaletteLoadData> BuffIcon;
  PropertyBinding<std::string> BuffInfoText;

  void SetData(const Engine::Any& data) override;
  DESCRIBED(AllianceWarsBuffItemViewModel)
};

// The buff that a node gives, and those that it receives from others.
class AllianceWarsBuffInfoViewModel : public InitializableViewModel {
 public:
  PropertyBinding<bool> HasReceivedBuffs;
  PropertyBinding<std::vector<AllianceWarsBuffItemViewModelContext>> ReceivedDefenseBuffs;

  void SetData(const Engine::Any& data) override;  // a node
  void OnShow() override;
  void OnHide() override;
  void OnClosePopUp();

  // The description's key is "skill_desc_x_awr" for "skill_name_x", with "_off" at its end for an exhausted buff.
  static std::string DescriptionKeyOf(const std::string& nameKey, bool isExhausted);

 private:
  void Draw();

  TrackedNode _node{Engine::Bind<&AllianceWarsBuffInfoViewModel::Draw>(this)};
  Engine::Ref<AllianceWarsBuffItemViewModel> GeneratedDefenseBuff;
  DESCRIBED(AllianceWarsBuffInfoViewModel)
};

}  // namespace Quib
