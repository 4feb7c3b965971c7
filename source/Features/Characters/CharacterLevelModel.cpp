#include "source/Features/Characters/CharacterLevelModel.h"

#include "source/Common/Localization/LocalizationService.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

int32_t CharacterLevelModel::CurrentXp() const {
  const auto owned = _character->PlayerItem();
  return owned ? owned->CurrentLevelExperience : 0;
}
int32_t CharacterLevelModel::OriginalLevel() const { return _character->Level(); }
float CharacterLevelModel::OriginalLevelXpProportion() const {
  return _character->Unlocked() ? GetXpProportion(CurrentXp(), OriginalLevel()) : 0;
}
std::string CharacterLevelModel::CurrentXpLabel() const {
  return _character->Unlocked() ? GetXpLabel(CurrentXp(), OriginalLevel()) : "";
}
bool CharacterLevelModel::IsCurrentLevelMax() const {
  return _character->Unlocked() && OriginalLevel() >= _character->CharacterMaxLevel();
}

float CharacterLevelModel::GetXpProportion(int32_t currentXp, int32_t level) const {
  const int32_t needed = _character->GetLevelMaxXp(level);
  return needed > 0 && level < _character->CharacterMaxLevel() ? float(currentXp) / float(needed) : 1;
}
std::string CharacterLevelModel::GetXpLabel(int32_t currentXp, int32_t level) const {
  const int32_t needed = _character->GetLevelMaxXp(level);
  if (needed <= 0 || level > _character->CharacterMaxLevel()) return "";
  return std::to_string(currentXp) + "/" + std::to_string(needed) + " " + The<LocalizationService>()->Localize("xp");
}

}  // namespace Quib
