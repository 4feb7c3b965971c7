#include "source/Features/Tutorial/ContextualTutorialContextData.h"

#include <map>

#include "engine/core/Error.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Storage/AccountDataProvider.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Features/Tutorial/TutorialMessages.h"

namespace Quib {

static const AccountDataProvider::Memory _counters(&ContextualTutorialContextData::DeleteAll);

static const std::string& NameOf(EFtueContextualData counter) {
  static const std::map<EFtueContextualData, std::string> names{
      {EFtueContextualData::CompetitivePlays, "competitive_plays_completed"},
      {EFtueContextualData::CampaignStagesBeaten, "campaign_stages_beaten"},
      {EFtueContextualData::PlayerTitles, "player_titles_amount"}};
  const auto name = names.find(counter);
  if (name == names.end()) throw Engine::ArgumentError("Unknown counter.", "counter");
  return name->second;
}

int32_t ContextualTutorialContextData::GetValue(EFtueContextualData counter, int32_t defaultValue) {
  return LoadValue(NameOf(counter), defaultValue);
}

void ContextualTutorialContextData::UpdateValue(EFtueContextualData counter, int32_t value) {
  if (GetValue(counter) == value) return;
  SaveValue(NameOf(counter), value);
  Morvent::MessageRouter::RaiseMessage(TutorialTriggerInfoUpdatedMessage());
}
void ContextualTutorialContextData::IncrementValue(EFtueContextualData counter) {
  UpdateValue(counter, GetValue(counter) + 1);
}
void ContextualTutorialContextData::DecrementValue(EFtueContextualData counter) {
  UpdateValue(counter, GetValue(counter) - 1);
}

void ContextualTutorialContextData::DeleteAll() {
  for (const auto counter : Engine::EnumValues<EFtueContextualData>()) {
    PlayerPrefsPersistenceService::DeleteSavedData(NameOf(counter));
  }
}

int32_t ContextualTutorialContextData::LoadValue(const std::string& name, int32_t defaultValue) {
  return PlayerPrefsPersistenceService::GetInt(name, defaultValue);
}
void ContextualTutorialContextData::SaveValue(const std::string& name, int32_t value) {
  PlayerPrefsPersistenceService::SetInt(name, value);
}

}  // namespace Quib
