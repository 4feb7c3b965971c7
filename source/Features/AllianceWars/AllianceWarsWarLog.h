#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Math.h"
#include "engine/core/Type.h"
#include "source/Common/Util/PendingCalls.h"
#include "source/Features/AllianceWars/AllianceWarsTotemInfo.h"

namespace Quib {

namespace Client {
struct TAllianceWarLogResponse;
}
class AllianceWarsEventData;
class AllianceWarsServiceOnline;

// The types of the server's log entries, which also determine the icons of the lines.
ENUM(EAllianceWarEntryType, None = -1, NodeUnlocked = 0, NodeAssigned = 1, NodeCleared = 2, AttackStarted = 3,
     AttackFinished = 4, NodeExhausted = 5, PlayerDonation = 6, PlayerMilestone = 7);
ENUM(EAllianceWarLogActionType, NodeUnlocked = 0, NodeAssigned = 1, NodeCleared = 2, AllyAttackStarted = 3,
     AllyAttackWon = 4, AllyDefenseLost = 5, AllyDefenseWon = 6, AllyNodeExhausted = 7, EnemyNodeExhausted = 8,
     PlayerDonation = 9, PlayerMilestone = 10, ClientSpecificPleaseIgnoreThis = 11);

// A line of the war's log.
struct AllianceWarsWarLogEntry : Engine::Object {
  EAllianceWarLogActionType Action = EAllianceWarLogActionType::NodeUnlocked;
  EAllianceWarEntryType Type = EAllianceWarEntryType::None;  // None: the buff's icon shows
  std::optional<BuffPaletteLoadData> BuffIcon;
  std::string PlayerName, OfficerName;  // "" if unknown
  std::string ActorName, ActorId;       // who has acted; a name or id may be unknown
  bool IsEnemyLog = false;              // an enemy has acted
  std::string Message;                  // the finished text
  int64_t Date = 0;                     // server time in milliseconds
};

// The log of the war, page by page, the newest first.
class AllianceWarsWarLog : public Engine::Object {
 public:
  using Event = std::shared_ptr<AllianceWarsEventData>;
  using Entries = std::vector<std::shared_ptr<AllianceWarsWarLogEntry>>;
  using EntriesCallback = Engine::Callback<void(const Entries&)>;
  static constexpr Engine::Color EnemyPlayerNameLogColor{1, 0, 0, 1};
  static constexpr Engine::Color AllyPlayerNameLogColor{59 / 255.0f, 115 / 255.0f, 1, 1};

  explicit AllianceWarsWarLog(Engine::Ref<AllianceWarsServiceOnline> service) : _service(std::move(service)) {}
  // Requests the newest page. Only one request runs at a time: of the calls during it, only the last one gets a
  // response, from a second request. `callback` isn't called after a failure, or if there is no war yet.
  void GetWarLog(const Event& event, EntriesCallback callback);
  // `callback` isn't called after a failure.
  void GetOlderWarLog(const Event& event, int64_t olderThan, EntriesCallback callback);
  static Entries ProcessWarLogMessage(const Client::TAllianceWarLogResponse& response,
                                      const AllianceWarsEventData& event);

 private:
  void RequestEntries(const Event& event, int64_t olderThan, EntriesCallback callback, Engine::Callback<void()> ended);

  Engine::Ref<AllianceWarsServiceOnline> _service;
  PendingCalls _calls;
  EntriesCallback _waiting;
};

}  // namespace Quib
