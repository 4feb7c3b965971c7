// What a crate tells about the battle for it.

#include "protocol/assets.h"
#include "source/Common/Util/TextIn.h"
#include "source/Features/BattleModes/TotemInfo.h"
#include "source/Features/Teams/StageRestrictions.h"
#include "source/Game/Catalogue/Models/GICrate.h"

namespace Quib {

using Rules = Client::Nested<Client::TBrawlCharacterRestrictions>;
static std::shared_ptr<StageRestrictions> RestrictionsOf(const Rules& rules) {
  return rules.IsSet() ? std::make_shared<StageRestrictions>(*rules) : nullptr;
}
std::shared_ptr<StageRestrictions> GICrate::AttackerRestrictions() const {
  return RestrictionsOf(Data().AttackersRestrictions);
}
std::shared_ptr<StageRestrictions> GICrate::DefenderRestrictions() const {
  return RestrictionsOf(Data().DefendersRestrictions);
}

std::shared_ptr<InjectedSkillsTotemInfo> GICrate::TotemInfo() const {
  if (!HasTotem()) return nullptr;
  const Client::TTotem& record = *Data().Totem;
  auto totem = std::make_shared<InjectedSkillsTotemInfo>();
  totem->TotemAssetId = TextIn(record.AssetsMap, Client::TEAssetType::BATTLE_TOTEM);
  totem->TotemImageId = TextIn(record.AssetsMap, Client::TEAssetType::BATTLE_TOTEM_IMAGE);
  totem->Title = TextIn(record.LocalizationKeysMap, "TITLE");
  totem->Description = TextIn(record.LocalizationKeysMap, "DESCRIPTION");
  for (const auto& skill : record.SkillEntryList) {
    totem->SkillEntries.push_back({skill.SkillReference, skill.SkillDescriptionLocalizationKeyOverride});
    totem->AttackerInjectedSkills.push_back(skill.SkillReference);
  }
  return totem;
}

}  // namespace Quib
