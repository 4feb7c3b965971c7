#pragma once

#include "engine/core/Callback.h"
#include "source/Features/Alliance/AllianceEnumerations.h"
#include "source/Game/Inventory/Items/PlayerItem.h"

namespace Quib {

namespace Client {
struct TAlliancePlayer;
}

// A member of an alliance.
class AlliancePlayer : public Engine::Object {
 public:
  std::string Id, Name, TitleId;
  int32_t Level = 0, Trophies = 0;
  int64_t LastActiveTime = 0;                                   // server time in milliseconds
  int32_t LastEventContribution = 0;                            // to the last event
  int32_t CurrentEventContribution = 0, ContributionsRank = 0;  // in the current event; ranks count from 0
  Kept<int32_t> CollectionPower;                                // 0 until a screen fills it in

  AlliancePlayer(const Client::TAlliancePlayer& record, int32_t currentEventContributionRank,
                 int32_t currentEventContribution);
  void Copy(const AlliancePlayer& other) { *this = other; }  // listeners of this object stay, and are not called

  ERoleInAlliance Role() const { return _role; }
  void SetRole(ERoleInAlliance role);
  bool IsOnline() const { return _isOnline; }  // in the chat
  void SetIsOnline(bool isOnline);
  void OnAlliancePlayerModified() { AlliancePlayerUpdated.Raise(*this); }
  Engine::Event<AlliancePlayer&> AlliancePlayerUpdated;

 private:
  ERoleInAlliance _role = ERoleInAlliance::Unknown;
  bool _isOnline = false;
};

// The order of members: by role from the leader down, then by level from the lowest, then by name.
struct AlliancePlayerComparer {
  bool operator()(const std::shared_ptr<AlliancePlayer>& a, const std::shared_ptr<AlliancePlayer>& b) const;
};

}  // namespace Quib
