#pragma once

#include "source/Common/Bindings/Lists/PooledScrollableBinding.h"
#include "source/Common/ViewModels/ViewModelOf.h"

namespace Quib {

// A skill that takes effect on a character because the right others are with him.
struct CharacterSynergyEntryContext {
  std::string OwnerId, SkillId;   // of the catalogue; the former is "" where the mode brings the skill
  std::vector<std::string> Tags;  // keys of what they have in common
  int32_t Power = 0;              // the owner's
  bool IsInjectableSkill = false, IsStackable = false;
  int32_t StacksCount = 0;  // how many of them there are
};

class CharacterSynergyEntryViewModel : public ViewModelOf<CharacterSynergyEntryContext> {
 public:
  PropertyBinding<bool> IsInjectableSkill, IsStackable;
  PropertyBinding<std::string> StacksText, Tags, SkillTitle, SkillDescription;
  PropertyBinding<std::string> CharacterName;  // the owner's, or what stands in his place

  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;

 private:
  void ShowOwner();
  void ShowSkill();

  Engine::Ref<ViewModel> _characterTazoViewModel;  // the owner's portrait
  DESCRIBED(CharacterSynergyEntryViewModel)
};

// Their list. How high an entry is depends on its texts.
class SynergyPopupPooledScrollableBinding
    : public PooledScrollableBinding<CharacterSynergyEntryViewModel, std::shared_ptr<CharacterSynergyEntryContext>> {
 protected:
  Engine::Owned<BasePooledScrollableBindingStrategy> InstantiateStrategy() override;
  DESCRIBED(SynergyPopupPooledScrollableBinding)
};

}  // namespace Quib
