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

// One team of the player: who stands where, and what it is called if he has saved it.
class Team : public Engine::Object {
 public:
  using Character = std::shared_ptr<GICharacterAttributeData>;
  using Ids = std::vector<std::string>;
  static constexpr size_t Slots = 4;
  static constexpr const char* EMPTY_TEAM = "EMPTY_TEAM";  // the id of the place for one more

  std::string Id;  // of a saved team; "": it never was
  std::string Name = "TEAM_DEFAULT_NAME", Badge;
  int8_t Priority = 0;       // its place among the saved ones
  std::string TeamConfigId;  // the ready-made team that it was copied from
  Ids CharacterIds;          // by slot; "": an empty one
  bool CharactersDirty = false, NameDirty = false, BadgeDirty = false, PriorityDirty = false;  // the server lacks them

  Team() : _characters(Slots) {}
  explicit Team(std::string id);
  explicit Team(const Client::TPlayerTeam& record);
  void Update(const Client::TPlayerTeam& record);  // as the server has it now
  virtual void Copy(const Team& team);             // of a ready-made one: a new team of the player's
  void CopyTeamInfo(const Team& team);             // all fields but the characters

  void SetTeamName(const std::string& name);
  void SetTeamBadge(const std::string& badge);
  void SetTeamPriority(int32_t priority);
  void PutCharacterInSlot(int32_t slotIndex, Character character);  // none: empties it
  void Clear();
  void ClearCharacters(size_t amountToKeep = 0);
  void ClearTeamInfo();

  Character GetCharacterAtSlot(int32_t slotIndex) const;  // none: there is nobody
  const std::vector<Character>& GetCharactersAttributeData() const { return _characters; }
  bool HasCharacter(const std::string& id) const;
  int32_t GetNumberOfCharacters() const;
  int32_t GetSlotByCharacter(const std::string& id) const;  // -1: he isn't there
  Ids GetCharacterIds(bool includeEmptySlots, bool includePredefinedAttackers) const;
  virtual int32_t GetTotalPower() const;
  int32_t GetUnlockedCharactersCount() const;  // the player's own
  bool HasLockedCharacter() const { return GetUnlockedCharactersCount() < GetNumberOfCharacters(); }
  bool IsDirty() const;
  bool IsSameTeam(const Ids& ids) const;  // in the same places
  std::string GetTeamCharactersAnalytics() const;

 protected:
  void UpdateGICharacters();  // the characters, by their ids
  void ListenToUnlocks();     // a character who was only shown may be the player's from then on
  void StopListening();

  std::vector<Character> _characters;

 private:
  void HandleUnlocked(const std::shared_ptr<CharacterDataInfo>&) { UpdateGICharacters(); }
};

}  // namespace Quib
