#include "source/Features/Teams/LiveOpsTeam.h"

#include <algorithm>

#include "protocol/team_config.h"
#include "source/Common/Util/ColorHelper.h"
#include "source/Common/Util/TextIn.h"

namespace Quib {

LiveOpsTeam::LiveOpsTeam(const Client::TTeamConfig& record) : AssetMap(record.AssetsMap) {
  Id = record.Id;
  Name = TextIn(record.LocalizationKeysMap, "TITLE");
  Description = TextIn(record.LocalizationKeysMap, "DESCRIPTION");
  BadgeText = TextIn(record.LocalizationKeysMap, "RIBBON_TEXT");
  Badge = AssetMap[EAssetType::Icon];
  RibbonColor = ColorHelper::FromHex(record.RibbonColor);
  BackgroundColor = {ColorHelper::FromHex(record.BgColorTop), ColorHelper::FromHex(record.BgColorCenter),
                     ColorHelper::FromHex(record.BgColorBottom)};

  std::vector<Client::TPrioritizedCharacter> characters = record.Characters;
  std::ranges::stable_sort(characters, {}, [](const auto& character) { return int8_t(character.Priority); });
  for (const auto& character : characters) CharacterIds.push_back(character.CharacterId);
  _characters.resize(CharacterIds.size());
  UpdateGICharacters();
  ListenToUnlocks();
}

}  // namespace Quib
