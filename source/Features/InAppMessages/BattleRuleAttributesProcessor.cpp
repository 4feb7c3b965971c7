/*
 * Keeps a list of the player's recent battles on disk and answers questions about it. Initialize
 * loads the list, drops what belongs to another account or is too old, and subscribes to finished
 * matches and auto wins. Both listeners go through RegisterEndStage, which adds entries, keeps
 * them in order of time and saves the whole list. Process reads only the list in memory, so
 * Initialize has to run first.
 */
#include "source/Features/InAppMessages/BattleRuleAttributesProcessor.h"

#include <algorithm>

#include "source/Battle/Common/ReadInteger.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Common/Storage/QuibDiskPersistenceService.h"
#include "source/Features/AllianceWars/Models/AllianceWarsNodeStageInfo.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/BattleModes/EndMatchSystem.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Campaign/CampaignModels.h"
#include "source/Features/Raids/MatchmakingEntry.h"
#include "source/Features/Tower/EnduranceTowerInfo.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(BattleRuleAttributesProcessor::BattleEntry, void, Id, Type, Won, Timestamp);
DESCRIBE(BattleRuleAttributesProcessor::BattlesRecord, void, Owner, Entries);
static const StoredClass _entry(std::type_identity<BattleRuleAttributesProcessor::BattleEntry>(),
                                "Morvent.Quib.BattleEntry");
static const StoredClass _record(std::type_identity<BattleRuleAttributesProcessor::BattlesRecord>(),
                                 "Morvent.Quib.BattlesRecord");

static constexpr const char* BATTLE_RELATIVE_FILE_PATH = "qvt/battles.dat";

static int64_t ServerTime() {
  const auto time = The<GlobalTimeFacade>();
  return time->ServerTime();
}

void BattleRuleAttributesProcessor::Initialize() {
  static constexpr int64_t maxAge = 10LL * 24 * 60 * 60 * 1000;
  QuibDiskPersistenceService::TryLoadBinaryData(BATTLE_RELATIVE_FILE_PATH, _battles, true);
  const std::string& owner = AccountSystem::Instance().Owner();
  // A changed account empties the list and puts it under the new owner, as the file holds one
  // player's battles.
  if (_battles.Owner != owner) _battles = {owner, {}};
  // maxAge is ten days, 864,000,000 ms; an entry of exactly that age goes too. The file itself
  // shrinks only with the next save.
  std::erase_if(_battles.Entries,
                [oldest = ServerTime() - maxAge](const BattleEntry& entry) { return entry.Timestamp <= oldest; });

  const auto listen = [](auto& event, auto listener) {  // listens once, however often the game has started
    event.Remove(listener);
    event.Add(listener);
  };
  const auto endMatch = The<EndMatchSystem>();
  const auto campaign = The<CampaignBattleModeFacade>();
  listen(endMatch->OnEndMatchRequestResponseReceived,
         Engine::Bind<&BattleRuleAttributesProcessor::OnEndMatchRequestResponseReceived>(this));
  listen(campaign->AutoWinSucceededCallback,
         Engine::Bind<&BattleRuleAttributesProcessor::OnAutoWinSucceededCallback>(this));
}

void BattleRuleAttributesProcessor::DeleteBattleData() {
  QuibDiskPersistenceService::DeleteBinaryData(BATTLE_RELATIVE_FILE_PATH, true);
}

// ---- Battles that end

template <class T>
static bool Is(const IStageInfo& stage) {
  return dynamic_cast<const T*>(&stage) != nullptr;
}

static std::string TypeOf(const IStageInfo& stage) {  // "": the publisher's rules don't count such battles
  // The first match wins, and dynamic_cast also accepts subclasses, so a type derived from another
  // in this table would have to stand before it.
  static constexpr std::pair<bool (*)(const IStageInfo&), const char*> _types[] = {
      {&Is<ZaphEventStageInfo>, "zaph"},
      {&Is<ArenaTournamentInfo>, "arena"},
      {&Is<AllianceWarsNodeStageInfo>, "alliance-war"},
      {&Is<MatchmakingEntry>, "matchmaking"},
      {&Is<EnduranceTowerStageInfo>, "endurance-tower"}};
  for (const auto& [isThat, type] : _types) {
    if (isThat(stage)) return type;
  }
  const auto* campaignStage = dynamic_cast<const StageInfo*>(&stage);
  if (!campaignStage) return "";
  const ChapterInfo& chapter = *campaignStage->Act->Chapter;
  if (chapter.IsChallenge()) return "daily-challenge";
  // A campaign without a game item counts as an ordinary one.
  const auto campaign = chapter.Campaign->GameItem();
  return campaign && campaign->CampaignType() == ECampaignType::Event ? "event-campaign" : "campaign";
}

void BattleRuleAttributesProcessor::OnEndMatchRequestResponseReceived() {
  const auto endMatch = The<EndMatchSystem>();
  if (endMatch->Stage()) RegisterEndStage(*endMatch->Stage(), endMatch->IsVictory);
}
void BattleRuleAttributesProcessor::OnAutoWinSucceededCallback(const std::shared_ptr<IStageInfo>& stage,
                                                               int16_t autoWinCount) {
  // Three auto wins at once become three equal victories, so that each one counts.
  if (stage && autoWinCount > 0) RegisterEndStage(*stage, true, autoWinCount);
}

void BattleRuleAttributesProcessor::RegisterEndStage(const IStageInfo& stage, bool won, int32_t times) {
  // All copies share one timestamp, taken when the result is registered.
  const BattleEntry entry{stage.GetStageId(), TypeOf(stage), won, ServerTime()};
  // A battle without a type or a stage id leaves both the list and the file as they were.
  if (entry.Type.empty() || entry.Id.empty()) return;
  _battles.Entries.insert(_battles.Entries.end(), size_t(times), entry);
  // The sort is stable, so among equal timestamps the battle added last stays last. Process takes
  // the back entry as the last battle, which is thus the one with the highest timestamp and not
  // always the newest arrival.
  std::ranges::stable_sort(_battles.Entries, {}, &BattleEntry::Timestamp);  // the server's clock may have been set back
  QuibDiskPersistenceService::TrySaveBinaryData(BATTLE_RELATIVE_FILE_PATH, Engine::Any(_battles), true);
}

// ---- The attributes

Engine::Any BattleRuleAttributesProcessor::Process(const std::vector<std::string>& parameters) const {
  // The action is at index 2 and the key at index 1; index 0 isn't read here.
  if (parameters.size() < 3) {
    QuibDebug::LogError("'parameters' is null or it has less than 3 elements!");
    return {};
  }
  const std::string& action = parameters[2];
  // With no battles yet, "id" gives an empty text and "won" gives false.
  const BattleEntry last = _battles.Entries.empty() ? BattleEntry() : _battles.Entries.back();
  if (action == "wins" || action == "loses") return CountTotalBattles(parameters, action == "wins");
  if (action == "id") return last.Id;
  if (action == "won") return last.Won;
  return {};
}

// Counts by a stage's id or a type of battles. A key that begins with "l" means the last battle's stage: "last",
// "latest".
int32_t BattleRuleAttributesProcessor::CountTotalBattles(const std::vector<std::string>& parameters, bool won) const {
  std::string key = parameters[1];
  if (key.starts_with('l')) key = _battles.Entries.empty() ? "" : _battles.Entries.back().Id;
  int64_t seconds = 0;
  // Without a fourth parameter, or with one that ReadInteger doesn't accept, age doesn't matter
  // and the whole list is searched.
  const bool hasWindow = parameters.size() > 3 && Battle::ReadInteger(parameters[3], seconds);
  const int64_t now = ServerTime();
  return int32_t(std::ranges::count_if(_battles.Entries, [&](const BattleEntry& entry) {
    // Seconds become milliseconds as doubles, so a huge window can't overflow an integer. For
    // "86400" the limit is 86,400,000 ms, and a battle exactly one day old is no longer counted.
    const bool isRecent = !hasWindow || double(now - entry.Timestamp) < double(seconds) * 1000;
    return isRecent && entry.Won == won && (entry.Id == key || entry.Type == key);
  }));
}

}  // namespace Quib
