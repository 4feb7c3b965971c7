#include "source/Common/Storage/GameConfigDataProvider.h"

#include "source/Common/Storage/PlayerPrefsPersistenceService.h"

namespace Quib {

using enum EPersistentDataKey;

std::string GameConfigDataProvider::GetDefaultLanguage() const {
  return PlayerPrefsPersistenceService::GetString(ConfigDefaultLanguage);
}
void GameConfigDataProvider::SetDefaultLanguage(const std::string& language) {
  PlayerPrefsPersistenceService::SetString(ConfigDefaultLanguage, language);
}
bool GameConfigDataProvider::HasBattleSpeed() const {
  return PlayerPrefsPersistenceService::HasSavedData(ConfigBattleSpeed);
}
int32_t GameConfigDataProvider::GetBattleSpeed() const {
  return PlayerPrefsPersistenceService::GetInt(ConfigBattleSpeed);
}
void GameConfigDataProvider::SetBattleSpeed(int32_t speedIndex) {
  PlayerPrefsPersistenceService::SetInt(ConfigBattleSpeed, speedIndex);
}

void GameConfigDataProvider::Save() { PlayerPrefsPersistenceService::Save(); }
void GameConfigDataProvider::DeleteAll() {
  PlayerPrefsPersistenceService::DeleteSavedData(ConfigDefaultLanguage);
  PlayerPrefsPersistenceService::DeleteSavedData(ConfigBattleSpeed);
}

}  // namespace Quib
