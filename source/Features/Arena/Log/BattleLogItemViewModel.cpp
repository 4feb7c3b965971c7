#include "source/Features/Arena/Log/BattleLogItemViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/Util/TimeFormat.h"
#include "source/Features/Arena/ArenaStates.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib::Arena {

DESCRIBE(BattleLogItemViewModel, InitializableViewModel, Name, Title, Score, Timestamp, HasTitle, HasAlliance, Level,
         AllianceFlag, OnCompetitorClicked);

void BattleLogItemViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return;
  UpdateCompetitorData();
  UpdateMessageTime();
}

void BattleLogItemViewModel::OnHide() {
  ViewModelOf::OnHide();
  TimedExecution::Clear(_clock);
}

void BattleLogItemViewModel::UpdateCompetitorData() {
  static const TournamentCompetitorInfo formerCompetitor;  // shown for a player who has left the pool
  const auto& opponent = _data->PlayerIsAttacker ? _data->Defender : _data->Attacker;
  const TournamentCompetitorInfo& shown = opponent ? *opponent : formerCompetitor;
  Name = shown.Name;
  Level = shown.Level;
  Score = StringUtils::ToUnitPresentationCommaOnly(_data->BattleDetail.Score);
  HasTitle = shown.HasTitle();
  Title = shown.Title;
  HasAlliance = shown.HasAlliance();
  AllianceFlag = shown.AllianceAssetIds;
}

void BattleLogItemViewModel::UpdateMessageTime() {
  const auto texts = The<LocalizationService>();
  if (_data->BattleDetail.BattleHistoryUrl.empty()) {
    Timestamp = Localized("arena_battle_log_no_history");
    return;
  }
  const int64_t milliseconds = The<GlobalTimeFacade>()->ServerTime() - _data->BattleDetail.Timestamp;
  const double elapsed = std::max(0.0, double(milliseconds) / 1000);
  const auto seconds = int32_t(elapsed);
  Timestamp = Localized("arena_battle_log_competitor_timer",
                        TimeFormat::FormatTimeOnlyFirstDigit(TimeFormat::Floor(seconds), *texts));
  if (!_clock) _clock = TimedExecution::Create(Engine::Bind<&BattleLogItemViewModel::UpdateMessageTime>(this));
  _clock->SetDelay(float(TimeFormat::Ceil(seconds) - elapsed));
  _clock->Start();
}

void BattleLogItemViewModel::OnCompetitorClicked() {
  if (!_data || _data->BattleDetail.BattleHistoryUrl.empty()) return;
  Morvent::UIManager::Instance().ChangeState(ArenaStates::ARENA_TOURNAMENT_LOG_INFO_POPUP, _data);
}

}  // namespace Quib::Arena
