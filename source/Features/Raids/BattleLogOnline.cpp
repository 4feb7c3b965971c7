#include "source/Features/Raids/BattleLogOnline.h"

#include <algorithm>

#include "engine/core/DateTime.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/device/Device.h"
#include "engine/files/Crypto.h"
#include "engine/files/Files.h"
#include "protocol/battle_results.h"
#include "protocol/competitive_play.h"
#include "protocol/endpoints/battle.h"
#include "protocol/player_models.h"
#include "source/Battle/BattleInstance.h"
#include "source/Battle/BattleLogger.h"
#include "source/Battle/BattleUtils.h"
#include "source/Common/Storage/FileIO.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Inventory/Items/PlayerItemCompetitivePlayDefenseLog.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

using namespace Client;

static const ClientServices::Entry<IBattleLog, BattleLogOnline> _entry(16);

static constexpr double MIN_TIME_BETWEEN_REQUESTS = 120;  // seconds

void BattleLogOnline::Initialize() { Status = EStatus::Ready; }
void BattleLogOnline::AfterInitialize() {
  AnalyticsManager::Instance().AddBattleLogInitialization(true, 0, Engine::Time::Utc().Ticks / 10'000 % 1000);
  UpdateDefenseLogs({});
}

// ---- Attacks on the player's banks

void BattleLogOnline::UpdateDefenseLogs(Engine::Callback<void()> finished) {
  const double now = Engine::Time::Real();
  const bool isTooEarly = _lastBattleLogRequest && now - *_lastBattleLogRequest <= MIN_TIME_BETWEEN_REQUESTS;
  const auto mark = isTooEarly ? PendingCalls::Mark() : _requests.Begin();
  if (!mark) return;
  _lastBattleLogRequest = now;
  auto handleResponse = [this, mark, finished = std::move(finished)](const TPlayerDefenseLogList& response) {
    ApplyLogs(response);
    finished();
  };
  Call<ListDefenseLogs>({.Group = EServiceErrorGroup::BattleLog}, Engine::Bind(this, std::move(handleResponse)),
                        [mark] {});
}

void BattleLogOnline::ApplyLogs(const TPlayerDefenseLogList& response) {
  DefenseLogList.clear();
  for (const auto& entry : response.CompetitivePlayDefenseLogEntryList) {
    DefenseLogList.push_back(std::make_shared<PlayerItemCompetitivePlayDefenseLog>(entry));
  }
  NotificationBadgeManager::Instance().SetDirty();
  OnDefenseLogsRead.Raise();
}

void BattleLogOnline::ClaimDefenderReward(const DefenseLog& defenseLog, ClaimRewardCallback claimed,
                                          Engine::Callback<void()> failed) {
  const auto mark = _rewardsBeingClaimed.Begin(defenseLog->PlayerItemId);
  if (!mark) return;
  TClaimBattleLogRewardRequest request;
  request.PlayerDefenseLogEntryId = defenseLog->PlayerItemId;
  auto removeLog = [this, mark, defenseLog, claimed = std::move(claimed)] {
    std::erase_if(DefenseLogList, [&](const DefenseLog& log) { return log->PlayerItemId == defenseLog->PlayerItemId; });
    claimed(defenseLog);
  };
  auto handleFailure = [this, mark, failed = std::move(failed)] {
    mark.Release();
    failed();
    _lastBattleLogRequest.reset();
    UpdateDefenseLogs({});
  };
  Call<Client::ClaimDefenderReward>(
      request, {.Group = EServiceErrorGroup::BattleLog, .AfterLostResponse = CallRules::ReloadThenFail},
      Engine::Bind(this, std::move(removeLog)), Engine::Bind(this, std::move(handleFailure)));
}

// ---- A battle whose result the server doesn't accept

namespace {
struct Replay {
  int32_t VadovModelSeed = 0;
  std::string Text;
  Engine::Bytes CompressedArray;  // none: compressing has failed
};
}  // namespace

// May run on any thread. `text` begins with the description of the teams, which only the main thread can write.
static Replay ReplayBattle(const Battle::BattleInstanceData& data, std::deque<Battle::BattleValidationInput> inputs,
                           std::string text) {
  Replay replay{.Text = std::move(text)};
  auto battle = std::make_shared<Battle::BattleInstance>(data);
  const auto write = [&replay](const std::string& line) { replay.Text += line + "\n"; };
  Battle::BattleLogger& logger = *battle->BattleLogger;
  logger.LogItems = Battle::BattleLogItems(int32_t(Battle::BattleLogItems::All) &
                                           ~int32_t(Battle::BattleLogItems::InitializationData));
  logger.LogMethod = write;
  logger.LogErrorMethod = write;
  // Writes its result at the end of the log.
  Battle::BattleUtils::BattleIsValidWithScoringRule(battle, std::move(inputs), true);
  replay.VadovModelSeed = battle->VadovModel->Seed();
  replay.CompressedArray = Engine::Gzip(Engine::Bytes(replay.Text.begin(), replay.Text.end()));
  return replay;
}

void BattleLogOnline::LogBattle(const std::shared_ptr<Battle::BattleInstance>& endedBattle, bool sendAnalytics,
                                const std::string& battleId) {
  if (!endedBattle || battleId == _idOfLastBattleLog) return;
  _idOfLastBattleLog = battleId;
  Engine::Routines::Start(SimulateAndLogBattle(endedBattle, sendAnalytics, battleId));
}

Engine::Routine BattleLogOnline::SimulateAndLogBattle(std::shared_ptr<Battle::BattleInstance> battle,
                                                      bool sendAnalytics, std::string battleId) {
  const Battle::BattleInstanceData& data = battle->InitializationData();
  std::deque<Battle::BattleValidationInput> inputs;
  for (const Battle::BattleInput& input : battle->BattleInputs()) {
    inputs.push_back({int32_t(input.Team), input.CharacterId, input.SkillId});
  }
  const Replay replay = co_await Engine::RunInBackground(
      [data, inputs, text = "Client\n" + data.ToString() + "\n"] { return ReplayBattle(data, inputs, text); });
  if (replay.CompressedArray.empty()) co_return;

  if (sendAnalytics) {
    AnalyticsManager::Instance().TrackInvalidBattleLog(std::to_string(replay.VadovModelSeed),
                                                       Engine::Base64(replay.CompressedArray));
  }
  const std::string playerId = AccountSystem::Instance().Owner();
  TClientBattleLog log;
  log.BattleId = battleId;
  log.PlayerId = playerId;
  log.FileData = replay.CompressedArray;
  // Sent only once: if it is lost, the player loses nothing.
  Call<UploadClientBattleLog>(log, {.AfterLostResponse = CallRules::Fail});
  const std::string name = Engine::Format("client_battle_log_{0}_{1}_{2}.txt", playerId, replay.VadovModelSeed,
                                          int64_t(Engine::Time::Utc().UnixSeconds()));
  FileIO::WriteAllTextWithDirectory(Engine::Files::Inside(Engine::Device().DataFolder + "/invalid_battle", name),
                                    replay.Text);
}

}  // namespace Quib
