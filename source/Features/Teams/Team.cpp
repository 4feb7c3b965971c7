#include "source/Features/Teams/Team.h"

#include <algorithm>

#include "protocol/saved_teams.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Models/PlayerCharacterAttributeData.h"
#include "source/Features/Teams/LiveOpsTeam.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

static std::string IdOf(const Team::Character& character) {
  return character && character->GameItem ? character->GameItem->Id() : "";
}
static bool IsUnlocked(const Team::Character& character) {
  return dynamic_cast<const PlayerCharacterAttributeData*>(character.get()) != nullptr;
}

// ---- Creating and copying

Team::Team(std::string id) : Id(std::move(id)), Name(), Priority(127), _characters(Slots) {}

// A loaded team counts as the player's own, even if it was once copied from a ready-made one.
Team::Team(const Client::TPlayerTeam& record) : Team() {
  Update(record);
  TeamConfigId.clear();
  ListenToUnlocks();
}

void Team::Update(const Client::TPlayerTeam& record) {
  Id = record.Id;
  Name = record.Name;
  Priority = record.Priority;
  Badge = record.Badge;
  TeamConfigId = record.TeamConfigId;
  CharacterIds = record.CharacterIds;
  if (CharacterIds.size() > Slots) CharacterIds.resize(Slots);
  UpdateGICharacters();
  CharactersDirty = NameDirty = BadgeDirty = PriorityDirty = false;
}

void Team::Copy(const Team& team) {
  CharactersDirty = team.CharactersDirty;
  CharacterIds = team.CharacterIds;
  if (dynamic_cast<const LiveOpsTeam*>(&team)) {
    Id.clear();
    TeamConfigId = team.Id;
    CharacterIds.resize(Slots);
    NameDirty = team.NameDirty, BadgeDirty = team.BadgeDirty, PriorityDirty = team.PriorityDirty;
  } else {
    CopyTeamInfo(team);
  }
  UpdateGICharacters();
  ListenToUnlocks();
}

void Team::CopyTeamInfo(const Team& team) {
  Id = team.Id;
  Name = team.Name;
  Priority = team.Priority;
  Badge = team.Badge;
  TeamConfigId = team.TeamConfigId;
  NameDirty = team.NameDirty, BadgeDirty = team.BadgeDirty, PriorityDirty = team.PriorityDirty;
}

void Team::UpdateGICharacters() {
  const auto facade = The<CharacterFacade>();
  const auto characters = facade ? facade->GetCharactersArrayByGameItemId(CharacterIds) : CharacterFacade::Characters();
  for (size_t slot = 0; slot < _characters.size(); ++slot) {
    const bool isThere = slot < characters.size() && characters[slot];
    _characters[slot] = isThere ? characters[slot]->GetAttributes() : nullptr;
  }
}

void Team::ListenToUnlocks() {
  StopListening();
  const auto characters = The<CharacterFacade>();
  if (characters) characters->OnCharacterUnlocked.Add(Engine::Bind<&Team::HandleUnlocked>(this));
}
void Team::StopListening() {
  const auto characters = The<CharacterFacade>();
  if (characters) characters->OnCharacterUnlocked.Remove(Engine::Bind<&Team::HandleUnlocked>(this));
}

// ---- Changes by the player

void Team::SetTeamName(const std::string& name) {
  Name = name;
  NameDirty = true;
}
void Team::SetTeamBadge(const std::string& badge) {
  Badge = badge;
  BadgeDirty = true;
}
void Team::SetTeamPriority(int32_t priority) {
  Priority = Id == EMPTY_TEAM ? 127 : int8_t(std::clamp(priority, 0, 127));
  PriorityDirty = true;
}

void Team::PutCharacterInSlot(int32_t slotIndex, Character character) {
  if (slotIndex < 0 || size_t(slotIndex) >= _characters.size()) return;
  _characters[size_t(slotIndex)] = std::move(character);
  CharacterIds = GetCharacterIds(true, true);
  CharactersDirty = true;
}

void Team::Clear() {
  Id.clear(), Name.clear(), Badge.clear(), TeamConfigId.clear();
  Priority = -1;
  CharacterIds.clear();
  _characters.assign(_characters.size(), nullptr);
  StopListening();
}
void Team::ClearCharacters(size_t amountToKeep) {
  CharacterIds.resize(std::min(amountToKeep, CharacterIds.size()));
  for (size_t slot = amountToKeep; slot < _characters.size(); ++slot) _characters[slot] = nullptr;
  CharactersDirty = true;
}
void Team::ClearTeamInfo() {
  Id.clear(), Name.clear(), Badge.clear(), TeamConfigId.clear();
  Priority = -1;
  CharactersDirty = true;
}

// ---- Queries

Team::Character Team::GetCharacterAtSlot(int32_t slotIndex) const {
  return slotIndex >= 0 && size_t(slotIndex) < _characters.size() ? _characters[size_t(slotIndex)] : nullptr;
}
bool Team::HasCharacter(const std::string& id) const {
  return std::ranges::find(CharacterIds, id) != CharacterIds.end();
}
int32_t Team::GetNumberOfCharacters() const {
  return int32_t(std::ranges::count_if(_characters, [](const Character& one) { return one != nullptr; }));
}
int32_t Team::GetUnlockedCharactersCount() const { return int32_t(std::ranges::count_if(_characters, &IsUnlocked)); }
int32_t Team::GetSlotByCharacter(const std::string& id) const {
  const auto found = std::ranges::find_if(_characters, [&](const Character& one) { return one && IdOf(one) == id; });
  return found == _characters.end() ? -1 : int32_t(found - _characters.begin());
}

Team::Ids Team::GetCharacterIds(bool includeEmptySlots, bool includePredefinedAttackers) const {
  Ids ids;
  for (const Character& character : _characters) {
    if (!character && !includeEmptySlots) continue;
    if (includePredefinedAttackers || !character || !character->IsLent()) ids.push_back(IdOf(character));
  }
  return ids;
}

int32_t Team::GetTotalPower() const {
  int32_t power = 0;
  for (size_t slot = 0; slot < std::min(Slots, _characters.size()); ++slot) {
    if (_characters[slot]) power += _characters[slot]->Power();
  }
  return power;
}

bool Team::IsDirty() const { return Id.empty() || CharactersDirty || NameDirty || BadgeDirty || PriorityDirty; }
bool Team::IsSameTeam(const Ids& ids) const { return !ids.empty() && CharacterIds == ids; }

std::string Team::GetTeamCharactersAnalytics() const {
  std::string text;
  for (const std::string& id : GetCharacterIds(false, true)) text += (text.empty() ? "\"" : ",\"") + id + "\"";
  return "[" + text + "]";
}

}  // namespace Quib
