#include "engine/core/Error.h"
#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"

namespace Quib::Battle {

static CharacterList CopyOf(const std::vector<VadovCharacter*>& characters) {
  CharacterList list;
  list.assign(characters.begin(), characters.end());
  return list;
}

VadovValidator::VadovValidator(VadovModel& vadovModel)
    : _vadovModel(vadovModel),
      _rngProvider(vadovModel.Seed()),
      _shuffleBagCharacterList(vadovModel.AllCharacters),
      _lastPoppedXFromStack(CopyOf(vadovModel.AllCharacters)),
      _lastPoppedZFromStack(CopyOf(vadovModel.AllCharacters)),
      _lastPoppedWFromStack(CopyOf(vadovModel.AllCharacters)),
      _lastPoppedKFromStack(CopyOf(vadovModel.AllCharacters)) {}

bool VadovValidator::IsBattleOver() const { Engine::NotBuilt("VadovValidator::IsBattleOver"); }
bool VadovValidator::IsValidAttacker(const VadovCharacter& character, bool checkStunTags) const {
  Engine::NotBuilt("VadovValidator::IsValidAttacker");
}
bool VadovValidator::CanUsePassiveSkills(const VadovCharacter& character) {
  Engine::NotBuilt("VadovValidator::CanUsePassiveSkills");
}
void VadovValidator::GetTargetsFor(const VadovCharacter& attacker, CharacterList& validTargets,
                                   CharacterList& tauntTargets, CharacterList& stealthTargets,
                                   CharacterList& aliveTargets) const {
  Engine::NotBuilt("VadovValidator::GetTargetsFor");
}
void VadovValidator::GetTargets(ETargetType targetType, VadovCharacter& self, CharacterList& targets) {
  Engine::NotBuilt("VadovValidator::GetTargets");
}
void VadovValidator::SavePreviousTargetList() { Engine::NotBuilt("VadovValidator::SavePreviousTargetList"); }
void VadovValidator::RestorePreviousTargetList() { Engine::NotBuilt("VadovValidator::RestorePreviousTargetList"); }
void VadovValidator::PushMomentTargets(const CharacterList& wTargets, const CharacterList& kTargets) {
  Engine::NotBuilt("VadovValidator::PushMomentTargets");
}
void VadovValidator::PushConditionalTargets(const CharacterList& xTargets, const CharacterList& zTargets) {
  Engine::NotBuilt("VadovValidator::PushConditionalTargets");
}
void VadovValidator::PopConditionalTargets() { Engine::NotBuilt("VadovValidator::PopConditionalTargets"); }
void VadovValidator::PopMomentTargets(bool registerLastPop) { Engine::NotBuilt("VadovValidator::PopMomentTargets"); }
VadovValidator::TargetDepth VadovValidator::GetTargetDepth() const {
  Engine::NotBuilt("VadovValidator::GetTargetDepth");
}
void VadovValidator::RestoreTargetDepth(TargetDepth depth) { Engine::NotBuilt("VadovValidator::RestoreTargetDepth"); }

}  // namespace Quib::Battle
