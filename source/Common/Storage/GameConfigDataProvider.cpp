#include "source/Common/Storage/GameConfigDataProvider.h"

#include "source/Common/Storage/PlayerPrefsPersistenceService.h"

namespace Quib {

using enum EPersistentDataKey;
using Preferences = PlayerPrefsPersistenceService;

std::string GameConfigDataProvider::GetDefaultLanguage() const { return Preferences::GetString(ConfigDefaultLanguage); }
void GameConfigDataProvider::SetDefaultLanguage(const std::string& language) {
  Preferences::SetString(ConfigDefaultLanguage, language);
}
bool GameConfigDataProvider::HasBattleSpeed() const { return Preferences::HasSavedData(ConfigBattleSpeed); }
int32_t GameConfigDataProvider::GetBattleSpeed() const { return Preferences::GetInt(ConfigBattleSpeed); }
void GameConfigDataProvider::SetBattleSpeed(int32_t speedIndex) { Preferences::SetInt(ConfigBattleSpeed, speedIndex); }

void GameConfigDataProvider::Save() { Preferences::Save(); }
void GameConfigDataProvider::DeleteAll() {
  Preferences::DeleteSavedData(ConfigDefaultLanguage);
  Preferences::DeleteSavedData(ConfigBattleSpeed);
}

}  // namespace Quib
