#include "source/Features/AllianceWars/AllianceWarsWarLog.h"

#include <algorithm>

#include "protocol/envelope.h"
#include "protocol/war_battles.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Localization/PlayerText.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/Util/TextIn.h"
#include "source/Features/Alliance/AlliancePlayer.h"
#include "source/Features/AllianceWars/AllianceWarsServiceOnline.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Entry = AllianceWarsWarLogEntry;
using Kind = EAllianceWarEntryType;
using Action = EAllianceWarLogActionType;

static void LogFailure(const Client::ErrorResponse& error) {
  QuibDebug::LogErrorFormat("Error requesing warlog: {0} - {1} : {2}", error.Code,
                            error.IsRefusal() ? error.customError->ToString() : "", error.Context.ToText());
}

void AllianceWarsWarLog::GetWarLog(const Event& event, EntriesCallback callback) {
  if (!event || !event->StateData()) return;
  const auto mark = _calls.Begin();
  if (!mark) {
    _waiting = std::move(callback);
    return;
  }
  RequestEntries(event, INT64_MAX, std::move(callback), [this, event, mark] {
    mark.Release();
    if (auto waiting = std::exchange(_waiting, {})) GetWarLog(event, std::move(waiting));
  });
}

void AllianceWarsWarLog::GetOlderWarLog(const Event& event, int64_t olderThan, EntriesCallback callback) {
  if (event && event->StateData()) RequestEntries(event, olderThan, std::move(callback), {});
}

void AllianceWarsWarLog::RequestEntries(const Event& event, int64_t olderThan, EntriesCallback callback,
                                        Engine::Callback<void()> ended) {
  auto handleResponse = [event, callback = std::move(callback),
                         ended](const Client::TAllianceWarLogResponse& response) {
    callback(ProcessWarLogMessage(response, *event));
    ended();
  };
  auto handleFailure = [ended](const Client::ErrorResponse& error) {
    LogFailure(error);
    ended();
  };
  _service->GetWarLog(event->Phase, event->StateData()->WarGroup->Identifier, olderThan,
                      Engine::Bind(this, std::move(handleResponse)), Engine::Bind(this, std::move(handleFailure)));
}

// ---- From records to lines

namespace {

// Finds the names of players and nodes for the lines.
class Names {
 public:
  explicit Names(const AllianceWarsEventData& event)
      : _event(event), _war(*event.StateData()->WarGroup), _texts(*The<LocalizationService>()) {}

  bool IsOwn(const std::string& allianceId) const { return allianceId == _war.GetPlayerMapData()->AllianceId; }
  std::string Ally(const std::string& id) const { return Member(_war.GetPlayerMapData()->AllianceId, id); }
  std::string Enemy(const std::string& id) const {
    return _war.Invasion ? Member(_war.Invasion->EnemyAllianceId, id) : "";
  }
  std::string DefenderOf(const std::string& nodeId) const {
    const auto node = _war.GetPlayerMapData()->GetNode(nodeId);
    return node ? node->Defender : "";
  }
  std::shared_ptr<WarNodeConfig> Node(const std::string& id) const {
    const auto& map = _event.Configuration->WarMap;
    return map && !id.empty() ? map->GetNodeConfig(id) : nullptr;
  }
  std::string Text(const std::string& key) const { return key.empty() ? "" : _texts.Localize(key); }

 private:
  std::string Member(const std::string& allianceId, const std::string& id) const {
    const auto alliance = _war.GetWarGroupAlliance(allianceId);
    const auto player = alliance ? alliance->GetPlayer(id) : nullptr;
    return player ? player->Name : "";
  }
  const AllianceWarsEventData& _event;
  const WarGroupStateInfo& _war;
  LocalizationService& _texts;
};

}  // namespace

// Returns the action that a line describes, or nothing if the record isn't shown to the player.
static std::optional<Action> ActionOf(const Client::TWarLog& record, bool isOwnNode) {
  const bool hasWon = record.Stars >= 1;
  switch (Kind(int32_t(record.LogType))) {
    case Kind::NodeUnlocked:
      return Action::NodeUnlocked;
    case Kind::NodeAssigned:
      return Action::NodeAssigned;
    case Kind::NodeCleared:
      return Action::NodeCleared;
    case Kind::AttackStarted:
      return Action::AllyAttackStarted;
    case Kind::AttackFinished:
      if (isOwnNode) return hasWon ? Action::AllyDefenseLost : Action::AllyDefenseWon;
      return hasWon ? std::optional(Action::AllyAttackWon) : std::nullopt;
    case Kind::NodeExhausted:
      return isOwnNode ? Action::AllyNodeExhausted : Action::EnemyNodeExhausted;
    case Kind::PlayerDonation:
      return Action::PlayerDonation;
    case Kind::PlayerMilestone:
      return Action::PlayerMilestone;
    default:
      return std::nullopt;
  }
}

static void SetActor(Entry& line, const Client::TWarLog& record, const Names& names) {
  const bool isOfficer = line.Action == Action::NodeUnlocked || line.Action == Action::NodeCleared;
  line.IsEnemyLog = line.Action == Action::AllyDefenseLost || line.Action == Action::AllyNodeExhausted;
  line.ActorId = isOfficer ? record.OfficerId : record.PlayerId;
  if (line.Action == Action::AllyDefenseWon) line.ActorId = names.DefenderOf(record.NodeId);
  line.OfficerName = names.Ally(record.OfficerId);
  line.PlayerName = line.IsEnemyLog ? names.Enemy(line.ActorId)
                    : isOfficer     ? names.Ally(record.PlayerId)
                                    : names.Ally(line.ActorId);
  line.ActorName = isOfficer ? line.OfficerName : line.PlayerName;
  if (line.ActorName.empty() && line.Action == Action::AllyDefenseWon) line.ActorId.clear();  // the defender has left
}

static std::string Shown(const std::string& player) { return PlayerText::Show(EPlayerText::PlayerName, player); }
// The placeholders of `pattern` are the player who acted, then the other member, the amount or the node.
static std::string TextFor(const Entry& line, const std::string& pattern, const Client::TWarLog& record,
                           const std::string& node) {
  const auto format = [&](const std::string& object, const std::string& place = "") {
    return StringUtils::TryFormat(pattern, Shown(line.ActorName), object, place) + "\n";
  };
  if (line.Action == Action::NodeCleared) return format(Shown(line.PlayerName), node);
  if (line.Action == Action::PlayerDonation) return format(std::to_string(int32_t(record.Donation)));
  if (line.Action == Action::PlayerMilestone) return format(std::to_string(int32_t(record.Milestone)));
  return format(node);
}

AllianceWarsWarLog::Entries AllianceWarsWarLog::ProcessWarLogMessage(const Client::TAllianceWarLogResponse& response,
                                                                     const AllianceWarsEventData& event) {
  const std::vector<Client::TAllianceWarAction>& actions = response.Actions;
  if (actions.empty()) QuibDebug::LogError("Missing Warlog localization configuration.");
  const Names names(event);
  Entries entries;
  for (const Client::TWarLog& record : response.WarLogs) {
    const auto action = ActionOf(record, names.IsOwn(record.AllianceId));
    const auto pattern = std::ranges::find_if(
        actions, [&](const auto& candidate) { return action && candidate.ActionType == int32_t(*action); });
    const std::string key = pattern == actions.end() ? "" : TextIn(pattern->LocalizationMap, "TITLE");
    if (key.empty()) continue;
    Entry& line = *entries.emplace_back(std::make_shared<Entry>());
    line.Action = *action;
    line.Date = record.Date;
    SetActor(line, record, names);
    const auto node = names.Node(record.NodeId);
    const auto buff = node ? event.GetPlayerBuffCache()->GetDefenseBuffById(node->DefenseBuffId) : nullptr;
    if (buff) line.BuffIcon = {.AssetId = buff->BuffMap->BuffPaletteId};
    line.Type = buff ? Kind::None : Kind(int32_t(record.LogType));
    line.Message = TextFor(line, names.Text(key), record, node ? names.Text(node->Title) : "");
  }
  return entries;
}

}  // namespace Quib
