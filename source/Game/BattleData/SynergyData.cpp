/*
 * Decides which characters trigger a synergy and which benefit from it, and translates the
 * designers' names and game modes into the program's enums. The matching methods compare a
 * character's Flag bits with the synergy's trigger or target type, then look its id up in the
 * matching character map. Game modes go through one table, which links the designers' number, the
 * battle's number and the tag. ToString writes a synergy as text for logs and asks the catalogue
 * for the names of its characters.
 */
#include "source/Game/BattleData/SynergyData.h"

#include <algorithm>
#include <array>

#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Logging/DebugLogHelper.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Common/Util/BinaryObjects.h"
#include "source/Game/BattleData/SynergyCharacter.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIModel.h"

namespace Quib {

using Battle::EVadovGameMode;

DESCRIBE(SynergyData, void, SkillId, SynergyId, SynergyHashId, TriggerType, TriggerCharacters, TargetType,
         TargetCharacters, IsStackable, GameMode);
static const StoredClass _stored(std::type_identity<SynergyData>(),
                                 "Morvent.Quib.Business.Gameplay.NewVadov.DataImport.SynergyData");
DESCRIBE(RawJsonSynergyData, void, skillId, lookForTagsToTriggerAt, tagsToBeLookedForTriggering, benefitedGroup,
         specificTagsToBeBenefited, stack, relatedToTheGameMode);
DESCRIBE(RawJsonSynergyFile, void, SynergyDataList);

// ---- Who triggers it, who benefits

template <class E>
static bool HasAny(E flags, E wanted) {
  // One common bit is enough, unlike in LiesWithin.
  return (flags & wanted) != E();
}
template <class E>
static bool LiesWithin(E flags, int32_t bits) {
  // True if no bit of flags is outside bits. Flags 12 (Allies and Team) lie within 28, but not
  // within 4, as bit 8 is left over. Flags of 0 lie within anything.
  return (int32_t(flags) & ~bits) == 0;
}

bool SynergyData::IsEnemyTrigger() const {
  // AllCharacter is a bit of its own, not the sum of the others, so it has to be named here and in
  // IsAllyTrigger. Such a synergy counts for both sides.
  return HasAny(TriggerType, SynergyTrigger::Enemies | SynergyTrigger::AllCharacter);
}
bool SynergyData::IsAllyTrigger() const {
  return HasAny(TriggerType, SynergyTrigger::Allies | SynergyTrigger::Team | SynergyTrigger::AllCharacter);
}
bool SynergyData::HasTriggerFlag(int32_t synergyTrigger) const { return LiesWithin(TriggerType, synergyTrigger); }
bool SynergyData::HasTargetFlag(int32_t synergyTarget) const { return LiesWithin(TargetType, synergyTarget); }

bool SynergyData::IsTargetCharacter(const std::string& characterId) const {
  return TargetCharacters.empty() || TargetCharacters.contains(characterId);
}
bool SynergyData::IsTrigger(const SynergyCharacter& teamCharacter) const {
  // An empty TriggerCharacters matches nobody, whereas an empty TargetCharacters matches everybody
  // in IsTargetCharacter.
  return HasTriggerFlag(teamCharacter.Flag) && TriggerCharacters.contains(teamCharacter.CharacterId);
}
bool SynergyData::IsGameModeTrigger(const SynergyCharacter& teamCharacter, EVadovGameMode gameMode) const {
  // Looks directly in the map instead of calling IsTargetCharacter, so the character must be
  // listed by id and an empty map gives false. A synergy without a game mode is never triggered
  // this way.
  return GameMode != EVadovGameMode::None && GameMode == gameMode &&
         TargetCharacters.contains(teamCharacter.CharacterId);
}
bool SynergyData::IsTarget(const SynergyCharacter& teamCharacter) const {
  return HasTargetFlag(teamCharacter.Flag) && IsTargetCharacter(teamCharacter.CharacterId);
}

// ---- Game modes

namespace {
struct Mode {
  SynergyGameMode OfDesigners;
  EVadovGameMode OfBattle;
  std::string_view Tag;
};
// The entry for None must stay first, because FindMode falls back to the front of the table.
constexpr std::array<Mode, 7> _modes{
    {{SynergyGameMode::None, EVadovGameMode::None, ""},
     {SynergyGameMode::Campaign, EVadovGameMode::Campaign, "game_mode_campaign"},
     {SynergyGameMode::Brawl, EVadovGameMode::Brawl, "game_mode_brawl"},
     {SynergyGameMode::Arena, EVadovGameMode::Arena, "game_mode_arena"},
     {SynergyGameMode::Zaph, EVadovGameMode::Zaph, "game_mode_zaph_rnd"},
     {SynergyGameMode::AllianceWars, EVadovGameMode::AllianceWars, "game_mode_alliance_wars"},
     {SynergyGameMode::EnduranceTower, EVadovGameMode::EnduranceTower, "game_mode_endurance_tower"}}};

// An unknown game mode counts as none.
template <class Value>
const Mode& FindMode(Value Mode::* member, Value value) {
  auto mode = std::ranges::find(_modes, value, member);
  return mode == _modes.end() ? _modes.front() : *mode;
}
// The default argument is evaluated where this function is called, so the log names the calling
// method and not this helper.
template <class E>
const Mode& FindKnownMode(E Mode::* member, E value, std::source_location caller = std::source_location::current()) {
  const Mode& mode = FindMode(member, value);
  // Tells a real match from the fallback. None finds its own entry and stays silent; an unlisted
  // value gets the None entry, whose member differs, and is logged.
  if (mode.*member != value) {
    std::string problem = "Unexpected value: " + Engine::EnumName(value);
    QuibDebug::LogError(DebugLogHelper::FormatWithCallerInfo(problem, true, caller));
  }
  return mode;
}
}  // namespace

EVadovGameMode SynergyData::FromSynergyGameMode(SynergyGameMode mode) {
  return FindKnownMode(&Mode::OfDesigners, mode).OfBattle;
}
std::string SynergyData::GetGameModeTagName() const {
  return std::string(FindKnownMode(&Mode::OfBattle, GameMode).Tag);
}
SynergyGameMode JsonSynergyData::ToSynergyGameMode(std::string_view value) {
  // Uses FindMode, so an unknown tag becomes None without a log entry.
  return FindMode(&Mode::Tag, value).OfDesigners;
}

// ---- Names in the designers' data

SynergyTrigger JsonSynergyData::ToSynergyTrigger(std::string_view value) {
  if (value == "Allies") return SynergyTrigger::Allies;
  if (value == "Team") return SynergyTrigger::Team;
  // The comparison is exact, including case. Any text but the three names gives AllCharacter, the
  // widest trigger.
  return value == "Enemies" ? SynergyTrigger::Enemies : SynergyTrigger::AllCharacter;
}
SynergyTarget JsonSynergyData::ToSynergyTarget(std::string_view value) {
  if (value == "Allies") return SynergyTarget::Allies;
  // Team is both the result for its own name and the fallback for unknown texts.
  return value == "Skill Owner" ? SynergyTarget::Owner : SynergyTarget::Team;
}

// ---- Logs

static std::string ToText(const SynergyData::CharacterTags& characters) {
  auto catalogue = Glidan::ServiceFactory::Instance().Resolve<GameItemFacade>();
  std::string text;
  for (const auto& [id, tags] : characters) {
    // An id that the catalogue doesn't know is still listed, with an empty name.
    auto item = catalogue->GetModelById(id, GameItemType::Unknown);
    text += "\n\t\t\t\t\t{'" + id + "' ('" + (item ? item->Name() : "") + "'): [";
    for (const std::string& tag : tags) text += "'" + tag + "',";
    text += "]},";
  }
  return text;
}

std::string SynergyData::ToString() const {
  // Starts each field on a new line, indented by 17 spaces. It is static, so it is built only
  // once.
  static const std::string line = "\n" + std::string(17, ' ') + "- ";
  return line + "SynergyId = '" + SynergyId + "' " + line + "SkillId = '" + SkillId + "' " + line + "TriggerType = '" +
         Engine::EnumName(TriggerType) + "' " + line + "TargetType = '" + Engine::EnumName(TargetType) + "' " + line +
         "IsStackable = '" + (IsStackable ? "True" : "False") + "' " + line + "GameMode = '" +
         Engine::EnumName(GameMode) + "' " + line + "TriggerCharacters = [" + ToText(TriggerCharacters) + "] " + line +
         "TargetCharacters = [" + ToText(TargetCharacters) + "] ";
}

}  // namespace Quib
