#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Object.h"

namespace Quib {

namespace Client {
struct TPlayerTeam;
}
class CharacterDataInfo;
class GICharacterAttributeData;

// One team of the player: its characters by slot, and if it was saved, its name and badge.
class Team : public Engine::Object {
 public:
  using Character = std::shared_ptr<GICharacterAttributeData>;
  using Ids = std::vector<std::string>;
  static constexpr size_t Slots = 4;
  static constexpr const char* EMPTY_TEAM = "EMPTY_TEAM";  // the id of the list entry with which a new team is created

  std::string Id;  // "": the team was never saved
  std::string Name = "TEAM_DEFAULT_NAME", Badge;
  int8_t Priority = 0;       // its place among the saved teams
  std::string TeamConfigId;  // the ready-made team that it was copied from
  Ids CharacterIds;          // by slot; "": an empty slot
  // Changes that the server hasn't received yet.
  bool CharactersDirty = false, NameDirty = false, BadgeDirty = false, PriorityDirty = false;

  Team() : _characters(Slots) {}
  explicit Team(std::string id);
  explicit Team(const Client::TPlayerTeam& record);
  void Update(const Client::TPlayerTeam& record);  // takes over what the server has stored
  virtual void Copy(const Team& team);             // the copy of a ready-made team counts as a new team
  void CopyTeamInfo(const Team& team);             // all fields but the characters

  void SetTeamName(const std::string& name);
  void SetTeamBadge(const std::string& badge);
  void SetTeamPriority(int32_t priority);
  void PutCharacterInSlot(int32_t slotIndex, Character character);  // character none: empties the slot
  void Clear();
  void ClearCharacters(size_t amountToKeep = 0);
  void ClearTeamInfo();

  Character GetCharacterAtSlot(int32_t slotIndex) const;  // none: the slot is empty
  const std::vector<Character>& GetCharactersAttributeData() const { return _characters; }
  bool HasCharacter(const std::string& id) const;
  int32_t GetNumberOfCharacters() const;
  int32_t GetSlotByCharacter(const std::string& id) const;  // -1: the character isn't in the team
  Ids GetCharacterIds(bool includeEmptySlots, bool includePredefinedAttackers) const;
  virtual int32_t GetTotalPower() const;
  int32_t GetUnlockedCharactersCount() const;  // how many of the characters the player has
  bool HasLockedCharacter() const { return GetUnlockedCharactersCount() < GetNumberOfCharacters(); }
  bool IsDirty() const;
  bool IsSameTeam(const Ids& ids) const;  // whether these characters stand in the same slots
  std::string GetTeamCharactersAnalytics() const;

 protected:
  void UpdateGICharacters();  // looks the characters up by their ids
  void ListenToUnlocks();     // when the player gets a character of the team, it is replaced by the player's own
  void StopListening();

  std::vector<Character> _characters;

 private:
  void HandleUnlocked(const std::shared_ptr<CharacterDataInfo>&) { UpdateGICharacters(); }
};

}  // namespace Quib
