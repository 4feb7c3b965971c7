#pragma once

#include "source/Common/Bindings/Lists/PooledScrollableBinding.h"
#include "source/Common/ViewModels/ViewModelOf.h"

namespace Quib {

// A skill that takes effect on a character because of the other characters in the battle.
struct CharacterSynergyEntryContext {
  std::string OwnerId, SkillId;   // ids in the catalogue; OwnerId "": the skill comes from the mode
  std::vector<std::string> Tags;  // keys of the tags that cause the synergy
  int32_t Power = 0;              // the power of the skill's owner
  bool IsInjectableSkill = false, IsStackable = false;
  int32_t StacksCount = 0;  // how many characters cause the synergy
};

class CharacterSynergyEntryViewModel : public ViewModelOf<CharacterSynergyEntryContext> {
 public:
  PropertyBinding<bool> IsInjectableSkill, IsStackable;
  PropertyBinding<std::string> StacksText, Tags, SkillTitle, SkillDescription;
  PropertyBinding<std::string> CharacterName;  // the name of the skill's owner, or of what the mode has instead

  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;

 private:
  void ShowOwner();
  void ShowSkill();

  Engine::Ref<ViewModel> _characterTazoViewModel;  // the owner's portrait
  DESCRIBED(CharacterSynergyEntryViewModel)
};

// The list of these skills. The height of an entry depends on its texts.
class SynergyPopupPooledScrollableBinding
    : public PooledScrollableBinding<CharacterSynergyEntryViewModel, std::shared_ptr<CharacterSynergyEntryContext>> {
 protected:
  Engine::Owned<BasePooledScrollableBindingStrategy> InstantiateStrategy() override;
  DESCRIBED(SynergyPopupPooledScrollableBinding)
};

}  // namespace Quib
