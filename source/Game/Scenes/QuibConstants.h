#pragma once

#include <cstdint>
#include <string>

#include "source/Common/Localization/LocaleTable.h"

namespace Quib {

// Numbers and names that the whole game uses.
struct QuibConstants {
  static constexpr int32_t AttackerCount = 4, DefenderCount = 4;  // in a team
  static constexpr uint32_t UNSELECTED_SLOT_INDEX = UINT32_MAX;   // of a character who is in no team
  static constexpr int32_t MaxRankStars = 29;

  // Keys of texts.
  static constexpr const char* GameItemNameLocKeyFormat = "{0}_name";
  static constexpr const char* CharacterShortDescriptionLocKeyFormat = "{0}_short_description";
  static constexpr const char* CharacterArchetypeTag = "tag_archetype";
  static constexpr const char* CharacterArchetypeSkillIcon = "icon_skill_archetype";
  static constexpr const char *DefaultLocale = "en", *DefaultLocaleAndCountry = "en_US";

  static constexpr int32_t CONTEXTUAL_TUTORIAL_TUNE_UP_KEY = 140, CONTEXTUAL_TUTORIAL_CHAR_PROMOTION_KEY = 148;

  // Seconds.
  static constexpr float DefaultAudioSchedulerRoutineStartDelay = 5;
  static constexpr int32_t PusherRequestThresholdTimeSeconds = 120;
  static constexpr int32_t ArenaPollingRequestTimeSeconds = 240, MinimumArenaPollingRequestIntervalSeconds = 30;
  static constexpr int32_t VeryLongGetQuestsTimeSeconds = 240, LongGetQuestsTimeSeconds = 120,
                           ShortGetQuestsTimeSeconds = 10, MinGetQuestsTimeSeconds = 0;

  // The texts of all languages, and the translators' service from which they come.
  static constexpr char CsvSeparator = LocaleTable::Separator;
  static constexpr const char* Language = "language";
  static std::string LanguagesDataFile();
  static constexpr const char* LocalizeDirectProjectName = "Production";
  static constexpr int32_t LocalizeDirectPortNumber = 50430;
  static constexpr const char* LocDirectXmlFilename = "locDirectData.xml";
  static constexpr const char* LocalizeDirectComplete = "LocalizeDirectComplete";
  // Paths into the service's responses.
  static constexpr const char* LocalizeDirectErrorMessage = "TASK/RESULTSET/RESULT/MESSAGE";
  static constexpr const char* LocalizeDirectSelectNodesDataset = "TASK/RESULTSET/DATASETS/DATASET";
  static constexpr const char* LocalizeDirectSelectNodesSecId = "TASK/RESULTSET/DATASETS/DATASET/secId";
  static constexpr const char* LocalizeDirectSelectNodesString = "TASK/RESULTSET/DATASETS/Strings/String";

  static constexpr const char* SocialPlatformName = "google_play_games";
};

}  // namespace Quib
