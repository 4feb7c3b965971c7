#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Type.h"
#include "source/Battle/Common/TeamsAndStats.h"

namespace Quib {

struct SynergyCharacter;

ENUM(SynergyTrigger, Allies = 4, Team = 8, Enemies = 16, AllCharacter = 32);
FLAGS(SynergyTrigger)
ENUM(SynergyTarget, Allies = 4, Team = 8, Owner = 16);
FLAGS(SynergyTarget)
// As the designers number them; the battle's own numbers differ.
ENUM(SynergyGameMode, None = 0, Campaign = 1, Brawl = 2, Arena = 3, Zaph = 4, AllianceWars = 5, EnduranceTower = 6);

// A skill that takes effect on some characters if certain characters are in the battle, or in a certain game mode.
struct SynergyData {
  using CharacterTags = Engine::OrderedMap<std::string, std::vector<std::string>>;  // by character id

  std::string SkillId, SynergyId;
  int32_t SynergyHashId = 0;
  SynergyTrigger TriggerType = {};
  CharacterTags TriggerCharacters;
  SynergyTarget TargetType = {};
  CharacterTags TargetCharacters;  // empty: everybody
  bool IsStackable = false;
  Battle::EVadovGameMode GameMode = Battle::EVadovGameMode::None;  // None: all of them

  bool IsEnemyTrigger() const;
  bool IsAllyTrigger() const;
  bool HasTriggerFlag(int32_t synergyTrigger) const;  // true if synergyTrigger has all bits of TriggerType
  bool HasTargetFlag(int32_t synergyTarget) const;
  bool IsTargetCharacter(const std::string& characterId) const;
  bool IsTrigger(const SynergyCharacter& teamCharacter) const;
  bool IsGameModeTrigger(const SynergyCharacter& teamCharacter, Battle::EVadovGameMode gameMode) const;
  bool IsTarget(const SynergyCharacter& teamCharacter) const;
  static Battle::EVadovGameMode FromSynergyGameMode(SynergyGameMode mode);
  std::string GetGameModeTagName() const;  // "" for none
  std::string ToString() const;            // several lines, for logs
  RECORD(SynergyData)
};

// The designers' row.
struct RawJsonSynergyData {
  std::string skillId, lookForTagsToTriggerAt, tagsToBeLookedForTriggering, benefitedGroup, specificTagsToBeBenefited,
      stack, relatedToTheGameMode;
  RECORD(RawJsonSynergyData)
};
struct RawJsonSynergyFile {
  std::vector<RawJsonSynergyData> SynergyDataList;
  RECORD(RawJsonSynergyFile)
};

// The same row with its texts parsed.
struct JsonSynergyData {
  std::string SkillId;
  SynergyTrigger TriggerType = {};
  std::vector<std::string> TriggerTags;
  SynergyTarget TargetType = {};
  std::vector<std::string> TargetTags;
  bool IsStackable = false;
  SynergyGameMode GameMode = SynergyGameMode::None;

  static SynergyTrigger ToSynergyTrigger(std::string_view value);
  static SynergyTarget ToSynergyTarget(std::string_view value);
  static SynergyGameMode ToSynergyGameMode(std::string_view value);
};

}  // namespace Quib
