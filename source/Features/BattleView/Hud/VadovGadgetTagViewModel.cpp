#include "source/Features/BattleView/Hud/VadovGadgetTagViewModel.h"

#include "source/Features/Gadgets/GadgetService.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIGadgetSet.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(VadovGadgetTagViewModel, ViewModel, Skill, GadgetSkillIconPath, GadgetSkillSetBonusNumber);

void VadovGadgetTagViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  ClearBindings();
  const auto skill = data.TryShare<const Battle::ISkill>();
  if (!skill) return;
  const auto [set, count] = The<GadgetService>()->GetGadgetSetBySkill(skill->Id);
  Skill = skill;
  GadgetSkillIconPath = set ? set->GetGadgetSetIconPath(*The<GameItemFacade>()) : "";
  GadgetSkillSetBonusNumber = count;
}

}  // namespace Quib
