#include "source/Features/Gadgets/Details/Unused/GadgetInspectSetGroupViewModel.h"

#include "source/Battle/Skills/ISkill.h"

namespace Quib {

DESCRIBE(GadgetInspectSetGroupViewModel, ViewModel, SetDescriptionContexts, CharacterGadgetSetInjectedSkills);

void GadgetInspectSetGroupViewModel::SetData(const Engine::Any& data) {
  const auto* group = data.As<GadgetSetGroupData>();
  if (!group) return;
  SetDescriptionContexts = group->SetDescriptionContexts;
  CharacterGadgetSetInjectedSkills = group->CharacterGadgetSetInjectedSkills;
}

}  // namespace Quib
